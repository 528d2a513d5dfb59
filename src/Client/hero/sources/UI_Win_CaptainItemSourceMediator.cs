using static Client.ClientUtils;
using static Client.EnumResourceFromType;

namespace Client;

/// <summary>Tells where an item that a hero or the forge needs can be got, and leads there.</summary>
public sealed class UI_Win_CaptainItemSourceMediator(SceneObject go) : WindowMediator<UI_Win_CaptainItemSourceView>(go)
{
    /// <summary>The exchange, which serves only heroes who are owned.</summary>
    private const int ExchangeSource = 102;

    private CaptainItemSourceViewData m_data = null!;

    private HeroProxy.Hero? Hero => Proxy<HeroProxy>().GetHeroByID(m_data.CaptainId);

    private int RequiredItem => m_data.ResourceType == SkillLevel ? Hero?.config.hero_debris ?? 0 : m_data.RequireItemId;

    protected override void Listen() => On([CmdConstant.SkillUpSourceRefresh, CmdConstant.ItemInfoChange], Refresh);

    protected override void InitData() => m_data = OpenData<CaptainItemSourceViewData>();

    protected override void BindUIData()
    {
        Refresh();
        var sources = Data.Find<ItemDefine>(RequiredItem)?.item_from
            .FindAll(id => id != ExchangeSource || Hero is not { data: null }) ?? [];
        view.m_lbl_empty_LanguageText.SetVisible(sources.Count == 0);
        view.m_sv_list_ListView.Fill<UI_Item_CaptainStatueSourceItem_SubView, int>(
            sources, (row, source) => row.refresh(source, RequiredItem, CloseWhatLiesBehind));
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    private void Refresh()
    {
        var kind = m_data.ResourceType;
        view.m_pb_rogressBar_GameSlider.SetVisible(kind is SkillLevel or EquipForge or NormalItem);
        view.m_lbl_text_center_LanguageText.SetVisible(kind == StarLevel);
        view.m_lbl_text_name_LanguageText.SetVisible(kind == EquipBlueprint);
        if (Data.Find<ItemDefine>(RequiredItem) is not { } item)
            return;

        view.m_UI_Model_Item.Refresh(item);
        view.m_lbl_text_name_LanguageText.text = ItemTips.NameOf(item);
        view.m_lbl_text_desc_LanguageText.text = ItemTips.DescriptionOf(item);

        var pupil = kind == SkillLevel ? Hero : null;
        var (held, needed) = (Proxy<BagProxy>().GetItemNum(item.item_id), pupil?.GetSkillLevelUpCostItemNum() ?? m_data.NeedItemCount);
        var fraction = $"{FormatComma(held)}/{FormatComma(needed)}";
        view.m_pb_rogressBar_GameSlider.Value = needed == 0 ? 1 : (double)held / needed;
        view.m_lbl_num_LanguageText.text =
            pupil == null ? fraction : $"{Text(pupil.config.l_nameID)} {(pupil.IsAllSkillMax() ? FormatComma(held) : $"({fraction})")}";
    }

    private void CloseWhatLiesBehind()
    {
        if (m_data.ResourceType is EquipForge or EquipBlueprint)
            return;

        UI.s_captain.Close();
        Close();
        UI.s_captainSkillUp.Close();
        UI.s_captainStarUp.Close();
    }
}
