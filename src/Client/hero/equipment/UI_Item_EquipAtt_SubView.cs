/*
 * Fills the description of one piece of equipment from its item, equipment, talent and set rows.
 * SetEquipItemInfo and SetForgeItemInfo reduce their sources to the arguments of SetInfo, which
 * writes the name and level, then the attributes, then the talent through ShowTalent and the set
 * through ShowSet. The wearer matters twice: his talents decide the attribute bonus, and the
 * pieces he wears decide which set bonuses are lit.
 */
namespace Client;

/// <summary>What every screen says about a piece of equipment: name, level, attributes, talent and set. It sets its own height.</summary>
public partial class UI_Item_EquipAtt_SubView
{
    private const int NoTalentTitle = 182069, NoTalentText = 182076, SetTitle = 182071, FirstTierText = 182072;

    private static readonly Color s_onParchment = Color.FromBytes(37, 39, 39);

    /// <summary>How many pieces of a set the hero wears.</summary>
    public static int GetComposeNum(HeroProxy.Hero? hero, int composeId) => hero == null ? 0 : Enum.GetValues<EquipSubType>()
        .Select(position => hero.GetHeroEquipByType((int)position))
        .Count(key => key > 0 && Proxy<BagProxy>().GetEquipItemInfo(key) != null && Data.Find<EquipDefine>(key)?.compose == composeId);

    public void SetEquipItemInfo(EquipItemInfo item, bool isCaptainMain = false)
    {
        // A piece that nobody wears counts no set pieces, so its set bonuses appear inactive.
        var pieces = item.HeroID == 0
            ? 0
            : GetComposeNum(Proxy<HeroProxy>().GetHeroByID(item.HeroID), Data.Find<EquipDefine>(item.ItemID)?.compose ?? 0);
        SetInfo(item.ItemID, item.Exclusive, item.HeroID, pieces, isCountCompose: true, isCaptainMain);
        // Hides the whole talent block for a piece without a talent; SetInfo alone would fill it
        // with the "no talent" texts.
        m_pl_talent_Image.SetVisible(item.Exclusive != 0);
    }

    public void SetForgeItemInfo(ForgeEquipItemInfo entry) => SetInfo(entry.EquipID, 0, 0, 0, isCountCompose: true, isCaptainMain: false);

    public void SetInfo(int itemId, int exclusive, long hero, int composeNum, bool isCountCompose, bool isCaptainMain)
    {
        // An id without an equipment row leaves the previous description standing.
        if (Data.Find<EquipDefine>(itemId) is not { } equipment)
            return;

        var item = Data.Get<ItemDefine>(itemId);
        m_lbl_name_LanguageText.text = ItemTips.NameOf(item);
        m_lbl_name_LanguageText.Color = EquipLooks.ColorOf(item.level);
        m_lbl_lv_LanguageText.text = EquipLooks.Requirement(equipment);

        var suits = Data.Find<HeroDefine>((int)hero) is { } wearer && EquipLooks.Suits(wearer, exclusive);
        // The rows show a bonus only for a factor above 0, so -1 hides it when the talent does not
        // suit the wearer or there is no wearer.
        m_UI_Model_EquipAtt.ShowAll(equipment, suits ? Data.Config.equipTalentPromote : -1);
        // Grey warns that the talent is wasted on the present wearer and goes before the dark
        // colour for the hero's equipment window.
        ShowTalent(exclusive, hero > 0 && !suits ? Color.Gray : isCaptainMain ? s_onParchment : Color.White);
        ShowSet(Data.Find<EquipComposeDefine>(equipment.compose), isCountCompose ? composeNum : null);
    }

    public float GetHeight()
    {
        // The layout is rebuilt first, since texts and rows set just before have not yet changed
        // the height.
        ClientUtils.UIReLayout(gameObject);
        return m_root_RectTransform.Height;
    }

    private void ShowTalent(int talentId, Color color)
    {
        var talent = Data.Find<HeroTalentTypeDefine>(talentId);
        m_img_icon_PolygonImage.SetVisible(talent != null);
        if (talent == null)
        {
            m_lbl_title2_LanguageText.Set(NoTalentTitle);
            m_lbl_talent_LanguageText.Set(NoTalentText);
            return;
        }

        ClientUtils.LoadSprite(m_img_icon_PolygonImage, talent.equipIcon);
        m_lbl_title2_LanguageText.text = EquipLooks.TalentTitle(talent);
        m_lbl_talent_LanguageText.text = EquipLooks.TalentEffect(talent);
        m_lbl_talent_LanguageText.Color = color;
    }

    /// <summary>Without a count of the pieces that are worn, every bonus is shown as active.</summary>
    private void ShowSet(EquipComposeDefine? set, int? worn)
    {
        (List<int> Attributes, List<int> Values)[] tiers = set == null
            ? []
            : [(set.compose2, set.compose2Add), (set.compose4, set.compose4Add), (set.compose6, set.compose6Add),
                (set.compose8, set.compose8Add)];
        // Tiers stand for 2, 4, 6 and 8 pieces. If the last tier with attributes has index 2, the
        // set needs 2 * (2 + 1) = 6; if no tier has any, the index is -1 and the result 0, which
        // hides the block.
        var mostPieces = 2 * (Array.FindLastIndex(tiers, tier => tier.Attributes.Count > 0) + 1);
        m_pl_compose_Image.SetVisible(mostPieces > 0);
        if (mostPieces == 0)
            return;

        // Zip drops an attribute without a value, and one without a name is left out. The text id
        // moves with the tier: index 2 uses 182072 + 2 = 182074 and needs 6 pieces.
        var lines = (
            from tier in tiers.Index()
            from bonus in tier.Item.Attributes.Zip(tier.Item.Values)
            let nameId = Data.Find<EquipAttDefine>(bonus.First)?.l_nameID ?? 0
            where nameId != 0
            select (Text: Text(FirstTierText + tier.Index, Text(nameId), bonus.Second), Pieces: 2 * (tier.Index + 1))).ToList();
        // With 5 pieces worn, the lines for 2 and 4 are active and those for 6 and 8 are not.
        m_UI_Item_EquipComposeAtt.Repeat(lines.Count, (line, i) => line.SetText(lines[i].Text, worn == null || worn >= lines[i].Pieces));
        m_lbl_SetName_LanguageText.text = worn == null ? Text(set!.l_nameID) : Text(SetTitle, Text(set!.l_nameID), worn, mostPieces);
    }
}
