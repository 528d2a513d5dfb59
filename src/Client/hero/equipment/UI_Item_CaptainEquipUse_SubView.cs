/*
 * Draws one equipment cell in three modes and reports taps on it. An InitEquipFor method stores
 * the mode with its slot or candidate, then Refresh and RefreshRedPoint draw from those fields;
 * both can be called again later without new arguments. Slots and thumbnails look up what the hero
 * wears at each refresh, while a candidate keeps the item it was given. A tap changes no
 * equipment: it sends a notification, to which the window responds.
 */
using Engine.UI;

namespace Client;

/// <summary>A cell of equipment: one of a hero's slots, a candidate for one, or a slot's thumbnail.</summary>
public partial class UI_Item_CaptainEquipUse_SubView
{
    private const float Translucent = 0.3f;

    private Kind m_gridType;
    /// <summary>
    /// Set for slots and thumbnails only; a candidate leaves it at default, so its key must not be
    /// used there.
    /// </summary>
    private EquipSlot m_slot;
    private HeroProxy.Hero? m_heroInfo;
    /// <summary>
    /// Null except for a candidate, which OnClick and RefreshRedPoint rely on.
    /// </summary>
    private EquipItemInfo? m_candidate;

    private enum Kind
    {
        Slot,
        Candidate,
        Thumbnail,
    }

    /// <summary>What the hero wears in this slot.</summary>
    public EquipItemInfo? Worn =>
        m_heroInfo?.GetHeroEquipByType((int)m_slot.Position) is > 0 and var key ? Bag.GetEquipItemInfo(key) : null;

    private static BagProxy Bag => Proxy<BagProxy>();

    public void InitEquipForHero(string key, HeroProxy.Hero hero) => Init(Kind.Slot, EquipSlot.Parse(key), null, hero);

    public void InitEquipForList(EquipItemInfo item, HeroProxy.Hero? hero) => Init(Kind.Candidate, default, item, hero);

    public void InitEquipForThumbnail(string key, HeroProxy.Hero hero) => Init(Kind.Thumbnail, EquipSlot.Parse(key), null, hero);

    public void Refresh()
    {
        var item = m_gridType == Kind.Candidate ? m_candidate : Worn;
        var row = item == null ? null : Data.Get<ItemDefine>(item.ItemID);
        m_img_color_PolygonImage.SetVisible(row != null);
        // A thumbnail shows only the quality sprite, so it returns before the icon, talent and
        // marks are touched. Level 3, for instance, loads img_hero_equiprare3.
        if (m_gridType == Kind.Thumbnail)
        {
            if (row != null)
                ClientUtils.LoadSprite(m_img_color_PolygonImage, $"ui_hero[img_hero_equiprare{row.level}]");
            return;
        }

        m_img_set_PolygonImage.SetVisible(row == null);
        m_img_equip_PolygonImage.SetVisible(row != null);
        if (row != null)
        {
            m_img_color_PolygonImage.Color = EquipLooks.ColorOf(row.level);
            ClientUtils.LoadSprite(m_img_equip_PolygonImage, row.icon);
        }

        SetTalentIcon(item?.Exclusive ?? 0);
        if (m_gridType == Kind.Slot)
            ShowAddMark(isEmpty: item == null);
        else if (item != null)
            ShowWearerAndLock(item);
    }

    public void RefreshRedPoint()
    {
        // A slot shows how many new items its sub-type has; a candidate shows a small dot for
        // itself alone.
        if (m_gridType == Kind.Slot)
            m_UI_Common_Redpoint.ShowRedPoint(Bag.GetNewEquipCountBySubtype(m_slot.SubType));
        else
            m_UI_Common_Redpoint.ShowSmallRedPoint(m_candidate != null && Bag.isNewItem(m_candidate.ItemID) ? 1 : 0);
    }

    public void SetTalentIcon(int talentId)
    {
        var talent = Data.Find<HeroTalentTypeDefine>(talentId);
        m_img_talent_PolygonImage.SetVisible(talent != null);
        if (talent == null)
            return;

        ClientUtils.LoadSprite(m_img_talent_PolygonImage, talent.equipIcon);
        // Grey marks a talent outside the hero's trees. Without a hero there is nothing to
        // compare, so the icon keeps its colours.
        SetGray(m_img_talent_PolygonImage, m_heroInfo != null && !EquipLooks.Suits(m_heroInfo.config, talentId));
    }

    public void Selected(bool isSelected)
    {
        m_img_selected_PolygonImage.SetVisible(isSelected);
        // Cells that are not chosen fade to 0.3, so choosing one means calling this on the whole
        // group; Normal brings each back to full strength.
        SetTransparent(!isSelected);
    }

    public void Normal()
    {
        m_img_selected_PolygonImage.SetVisible(false);
        SetTransparent(false);
    }

    public void SetTransparent(bool isTransparent) => m_UI_Item_CaptainEquipUse_CanvasGroup.Alpha = isTransparent ? Translucent : 1;

    protected override void BindEvent() => m_btn_btn_GameButton.OnClick(OnClick);

    private static void SetGray(Graphic image, bool isGray) => image.Material = isGray ? Material.Grey : null;

    private void Init(Kind kind, EquipSlot slot, EquipItemInfo? item, HeroProxy.Hero? hero)
    {
        (m_gridType, m_slot, m_candidate, m_heroInfo) = (kind, slot, item, hero);
        Refresh();
        RefreshRedPoint();
    }

    /// <summary>Grey while other heroes wear all that would fit.</summary>
    private void ShowAddMark(bool isEmpty)
    {
        // The first list holds what the slot could take, the second what is usable. With two
        // fitting items and none usable, an empty slot shows a grey mark; with no fitting item it
        // shows none.
        m_img_add_PolygonImage.SetVisible(isEmpty && Bag.GetEquipItemsBySubType(m_slot.SubType).Count > 0);
        SetGray(m_img_add_PolygonImage, Bag.GetUsableEquipItemsBySubType(m_slot.SubType).Count == 0);
    }

    private void ShowWearerAndLock(EquipItemInfo item)
    {
        m_UI_Model_CaptainHead.SetVisible(item.HeroID > 0);
        if (item.HeroID > 0)
            m_UI_Model_CaptainHead.SetHero((int)item.HeroID);
        // The lock appears when the hero's level is below the item's useLevel; without a hero it
        // stays hidden.
        m_img_key_PolygonImage.SetVisible(m_heroInfo != null && !EquipLooks.CanWear(m_heroInfo, Data.Get<EquipDefine>(item.ItemID)));
    }

    private void OnClick()
    {
        if (m_gridType == Kind.Slot)
            Notify(CmdConstant.ClickHeroEquip, m_slot.Key);
        // Slots and thumbnails stop here, as they hold no candidate.
        if (m_candidate is not { } item)
            return;

        if (Bag.isNewItem(item.ItemID))
        {
            m_UI_Common_Redpoint.HideRedPoint();
            // Marked old before the notification goes out, because its receivers count the new
            // items again.
            Bag.SetLocalItemToOld(item.ItemID);
            Notify(CmdConstant.RefreshEquipRedPoint);
        }

        Notify(CmdConstant.ClickHeroEquipItem, item);
    }
}
