/*
 * Keeps a skin's pictures and dyes in plain lists. Set and SetDye replace a match before they
 * append, so there is one entry for a slot and name and one dye for a slot.
 */
#include "engine/animation/Skin.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"

namespace engine {

Attachment Attachment::Showing(Asset<Sprite> picture, Asset<Material> ownMaterial) const {
    Attachment changed = *this;
    changed.sprite = std::move(picture);
    // Replaced even when the caller names no material; the old one is not kept.
    changed.material = std::move(ownMaterial);
    return changed;
}

void Skin::Add(const Skin& other) {
    // Where both skins have an entry, the other one's wins; the rest of this skin stays.
    for (const Entry& entry : other.entries) Set(entry.slot, entry.name, entry.attachment);
    for (const Dye& dye : other.dyes) SetDye(dye);
}

void Skin::Set(int slot, std::string_view wanted, Attachment attachment) {
    for (Entry& entry : entries) {
        if (entry.slot != slot || entry.name != wanted) continue;
        entry.attachment = std::move(attachment);
        return;
    }
    entries.push_back({slot, std::string(wanted), std::move(attachment)});
}

void Skin::SetDye(const Dye& dye) {
    for (Dye& known : dyes) {
        if (known.slot != dye.slot) continue;
        known = dye;
        return;
    }
    dyes.push_back(dye);
}

const Skin::Entry* Skin::Find(std::string_view wanted) const {
    for (const Entry& entry : entries)
        if (entry.name == wanted) return &entry;
    return nullptr;
}

// The pointer leads into the list, so adding an entry can make it invalid.
const Attachment* Skin::Find(int slot, std::string_view wanted) const {
    for (const Entry& entry : entries)
        if (entry.slot == slot && entry.name == wanted) return &entry.attachment;
    return nullptr;
}

const Skin::Dye* Skin::FindDye(int slot) const {
    for (const Dye& dye : dyes)
        if (dye.slot == slot) return &dye;
    return nullptr;
}

}
