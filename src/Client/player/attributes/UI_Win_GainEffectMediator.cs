/*
 * Fills two lists from the rows of BuffTypeDefine, one list for each page. ShowBonuses rebuilds
 * both when the window opens and after each notice named in Listen, so changing the page only
 * switches which list is visible. AttrDataProcess picks the rows of a page and lets LinesOf turn
 * each into a total line followed by its source lines. FillRow then writes a line into a row whose
 * prefab was chosen by the same Total flag.
 */
namespace Client;

/// <summary>A line of the list of bonuses: the total of an attribute, or what one source adds to it.</summary>
public sealed record GainEffectAttr(bool Total, string Name, string Value, string iconID = "");

/// <summary>Lists the city's bonuses with their sources, on a page for the economy and one for war.</summary>
public sealed class UI_Win_GainEffectMediator(SceneObject go) : WindowMediator<UI_Win_GainEffectView>(go)
{
    private const int EconomyText = 181159, MilitaryText = 181160, PlainText = 550135, PercentText = 300102, LossText = 166010;

    /// <summary>In the order of <see cref="EnumSourceAttr"/>.</summary>
    private static readonly int[] s_sourceTexts = [100701, 100702, 100703, 100704, 100705, 130700, 183257];

    /// <summary>
    /// The numbers are compared with buff_type in the table, so they must stay equal to it; JUNSHI
    /// is 2.
    /// </summary>
    public enum EnumPageType
    {
        JINGJI = 1,
        JUNSHI,
    }

    protected override void Listen() => On(
    [
        CmdConstant.CityBuildinginfoChange, CmdConstant.technologyChange, CmdConstant.CityBuffChange, CmdConstant.AllianceTechUpdate,
        CmdConstant.VipLevelUP,
    ], ShowBonuses);

    protected override void BindUIData()
    {
        ShowBonuses();
        // Flag 0 opens the economy page and every other number the war page.
        var flag = view.data is FunctionJumpData jump ? jump.OpenUiConfig.UIType : OpenData(0);
        ShowBuildingGroupTypeList(flag == 0 ? EnumPageType.JINGJI : EnumPageType.JUNSHI);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_PageButton_Side1.m_btn_btn_GameButton.OnClick(OnJingjiBtnClick);
        view.m_UI_Model_PageButton_Side2.m_btn_btn_GameButton.OnClick(OnJunshiBtnClick);
    }

    private static IEnumerable<GainEffectAttr> LinesOf(BuffTypeDefine attribute)
    {
        var (bonuses, format) = (Proxy<PlayerAttributeProxy>(), attribute.number_percent == 1 ? PlainText : PercentText);
        var sum = bonuses.GetCityAttribute(attribute.buff_id);
        var total = Text(format, sum.GetShowValue());
        // The total is listed even when it is zero, and a negative one is wrapped in the loss
        // text.
        yield return new GainEffectAttr(Total: true, LanguageUtils.getTextFormat(attribute.title),
            sum.origvalue < 0 ? Text(LossText, total) : total, attribute.icon);
        foreach (var (source, name) in Enum.GetValues<EnumSourceAttr>().Zip(s_sourceTexts))
        {
            // Skips a source that gives null or adds nothing.
            if (bonuses.GetCityAttributes(attribute.buff_id, source) is { origvalue: not 0 } share)
                yield return new GainEffectAttr(Total: false, Text(name), Text(format, share.GetShowValue()));
        }
    }

    private static void FillRow(SceneObject row, GainEffectAttr line)
    {
        row.Name = line.Name;
        // Total must also decide the prefab in AttrDataProcess, or ViewAs would ask for a view
        // that the row was not built from.
        if (!line.Total)
        {
            var single = row.ViewAs<UI_Item_GainEffectSingleView>();
            (single.m_lbl_name_LanguageText.text, single.m_lbl_val_LanguageText.text) = (line.Name, line.Value);
            return;
        }

        var total = row.ViewAs<UI_Item_GainEffectTotalView>();
        (total.m_lbl_name_LanguageText.text, total.m_lbl_val_LanguageText.text) = (line.Name, line.Value);
        ClientUtils.LoadSprite(total.m_img_icon_PolygonImage, line.iconID);
    }

    private void OnJingjiBtnClick() => ShowBuildingGroupTypeList(EnumPageType.JINGJI);

    private void OnJunshiBtnClick() => ShowBuildingGroupTypeList(EnumPageType.JUNSHI);

    private void ShowBuildingGroupTypeList(EnumPageType page)
    {
        var isEconomy = page == EnumPageType.JINGJI;
        view.m_UI_Model_PageButton_Side1.HideLight(!isEconomy);
        view.m_UI_Model_PageButton_Side2.HideLight(isEconomy);
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(isEconomy ? EconomyText : MilitaryText));
        view.m_sv_list_view_ListView.SetVisible(isEconomy);
        view.m_sv_list_view2_ListView.SetVisible(!isEconomy);
    }

    private void ShowBonuses()
    {
        AttrDataProcess(EnumPageType.JINGJI, view.m_sv_list_view_ListView);
        AttrDataProcess(EnumPageType.JUNSHI, view.m_sv_list_view2_ListView);
    }

    /// <summary>Fills a page's list.</summary>
    private static void AttrDataProcess(EnumPageType page, ListView list)
    {
        // The list is built once because the callbacks below index into it, also for rows that
        // enter later. They show the values of this fill until ShowBonuses runs again.
        var lines = Data.All<BuffTypeDefine>().Where(row => row.icon != "" && row.buff_type == (int)page).SelectMany(LinesOf).ToList();
        list.Fill(lines.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item =>
                lines[item.index].Total ? UI_Item_GainEffectTotalView.VIEW_NAME : UI_Item_GainEffectSingleView.VIEW_NAME,
            GetSelfPrefabsSize = true,
            ItemEnter = item => FillRow(item.go, lines[item.index]),
        });
    }
}
