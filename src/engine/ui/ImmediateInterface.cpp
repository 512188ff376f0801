#include "engine/ui/ImmediateInterface.h"

#include <imgui.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Texture.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"

namespace engine {

Event<> ImmediateInterface::OnDraw;

namespace {

/// For letters that can be read on a phone, too.
constexpr float FontScale = 1.5f;

constexpr std::pair<ImGuiKey, Key> keys[] = {
    {ImGuiKey_Enter, Key::Enter},
    {ImGuiKey_Escape, Key::Escape},
    {ImGuiKey_Tab, Key::Tab},
    {ImGuiKey_Backspace, Key::Backspace},
    {ImGuiKey_Delete, Key::Delete},
    {ImGuiKey_LeftArrow, Key::Left},
    {ImGuiKey_RightArrow, Key::Right},
    {ImGuiKey_UpArrow, Key::Up},
    {ImGuiKey_DownArrow, Key::Down},
    {ImGuiKey_Home, Key::Home},
    {ImGuiKey_End, Key::End},
    {ImGuiKey_A, Key::A},
    {ImGuiKey_C, Key::C},
    {ImGuiKey_V, Key::V},
    {ImGuiKey_X, Key::X},
    {ImGuiKey_Z, Key::Z},
};

void OnText(const std::string& text) {
    ImGui::GetIO().AddInputCharactersUTF8(text.c_str());
}

void OnKey(const KeyPress& press) {
    ImGuiIO& io = ImGui::GetIO();
    io.KeysDown[static_cast<int>(press.key)] = true;
    io.KeyCtrl = press.withCommand;
    io.KeyShift = press.withShift;
}

void Start() {
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    io.FontGlobalScale = FontScale;
    for (const auto& [theirs, ours] : keys) io.KeyMap[theirs] = static_cast<int>(ours);

    unsigned char* pixels = nullptr;
    ivec2 size{0};
    io.Fonts->GetTexDataAsRGBA32(&pixels, &size.x, &size.y);
    const std::span rgba(
        pixels, std::size_t{4} * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y));
    Premultiply(rgba);
    io.Fonts->SetTexID(&Texture::FromPixels("immediate interface", size, rgba));
    io.Fonts->ClearTexData();

    Keyboard::OnText.Add(&OnText);
    Keyboard::OnKey.Add(&OnKey);
}

void FeedFingers(ImGuiIO& io) {
    const auto touches = Touches::Current();
    const vec2 place = touches.empty() ? Touches::Pointer() : touches.front().position;
    io.MousePos = {place.x, io.DisplaySize.y - place.y};
    io.MouseDown[0] = !touches.empty() && touches.front().phase != TouchPhase::Ended &&
                      touches.front().phase != TouchPhase::Cancelled;
    io.MouseWheel = Touches::Wheel().y;
}

/// Their positions count from the upper left.
void Convert(const ImDrawList& theirs, float height, DrawList& ours) {
    for (const ImDrawCmd& command : theirs.CmdBuffer) {
        if (command.UserCallback || command.ElemCount == 0) continue;
        const ImVec4& area = command.ClipRect;
        const DrawState state{
            .texture = static_cast<const Texture*>(command.GetTexID()),
            .clip = ours.AddClip({{area.x, height - area.w}, {area.z - area.x, area.w - area.y}})};
        const auto indices = std::span(theirs.IdxBuffer.Data, theirs.IdxBuffer.Size)
                                 .subspan(command.IdxOffset, command.ElemCount);
        const auto [first, last] = std::minmax_element(indices.begin(), indices.end());
        const auto vertices =
            std::span(theirs.VtxBuffer.Data, theirs.VtxBuffer.Size)
                .subspan(command.VtxOffset + *first, static_cast<std::size_t>(*last - *first) + 1);
        const DrawList::Shape shape = ours.Add(state, vertices.size(), indices.size());
        for (std::size_t i = 0; i < vertices.size(); ++i) {
            const ImDrawVert& vertex = vertices[i];
            shape.vertices[i] = {
                {vertex.pos.x, height - vertex.pos.y, 0}, {vertex.uv.x, vertex.uv.y}, vec2(0), vertex.col};
        }
        for (std::size_t i = 0; i < indices.size(); ++i) shape.indices[i] = shape.base + indices[i] - *first;
    }
}

void DrawInterface() {
    if (ImmediateInterface::OnDraw.IsEmpty()) return;
    if (!ImGui::GetCurrentContext()) Start();
    ImGuiIO& io = ImGui::GetIO();
    const vec2 size(Screen::Size());
    io.DisplaySize = {size.x, size.y};
    io.DeltaTime = std::max(Time::UnscaledDelta(), 1e-4f);
    FeedFingers(io);

    ImGui::NewFrame();
    Guarded("the immediate interface", [] { ImmediateInterface::OnDraw(); });
    ImGui::Render();
    std::fill(std::begin(io.KeysDown), std::end(io.KeysDown), false);
    static bool wantedText = false;
    if (std::exchange(wantedText, io.WantTextInput) != io.WantTextInput)
        Keyboard::SetTyping(io.WantTextInput);

    static DrawList list;
    list.Clear();
    const ImDrawData& data = *ImGui::GetDrawData();
    for (int i = 0; i < data.CmdListsCount; ++i) Convert(*data.CmdLists[i], size.y, list);
    GraphicsDevice::Draw(list, glm::ortho(0.0f, size.x, 0.0f, size.y));
}
const AtDraw registered{AtDraw::ImmediateInterface, &DrawInterface};

}

}
