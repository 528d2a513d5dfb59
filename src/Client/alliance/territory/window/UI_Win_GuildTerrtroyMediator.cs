/*
 * Shows the alliance's territory as a list that folds, and the player's share above the button
 * that fetches it. ShowRows rebuilds the list from the proxy, and ShowRow sends each row to
 * ShowHead, ShowYield or ShowBuildings by its prefab_index. ShowShare copies the share into
 * m_resValues and m_total, from which Collect works. InitData asks the server for the buildings,
 * and the events in Listen redraw what has changed. Tick lets the share grow each second between
 * replies.
 */
using Engine.UI;
using Protomsg;
using static Client.TerritoryRows;

namespace Client;

/// <summary>What the alliance holds on the map, what it may build, and the player's share of what its resource points yield.</summary>
public sealed class UI_Win_GuildTerrtroyMediator(SceneObject go) : WindowMediator<UI_Win_GuildTerrtroyView>(go)
{
    private const int ShareTip = 4014, LevelText = 732046;
    /// <summary>
    /// The first row of buildings is 30 higher than the others, 345 against 315, and is the one
    /// where ShowBuildings shows the heading.
    /// </summary>
    private const float HeadHeight = 86, YieldHeight = 366, FirstBuildingHeight = 345, BuildingHeight = 315;

    /// <summary>
    /// Shares its index with RS.GuildCurrencyIDs and m_resItems.
    /// </summary>
    private readonly long[] m_resValues = new long[RS.GuildCurrencyIDs.Length];
    private UI_Model_ResourcesConsume_SubView[] m_resItems = [];
    private List<AllianceBuildTypeTag> m_buildTypesList = [];
    private long m_total;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen()
    {
        On(CmdConstant.AllianceBuildUpdate, ShowRows);
        // The reply itself is ignored, as ShowRows reads everything from the proxy.
        On<MsgGS2CLGuildQueryReply>(_ => ShowRows());
        On(CmdConstant.GetGuildResourceDotAwardReply, ShowShare);
    }

    protected override void InitData() => Alliance.SendQueryGuildBuildingList();

    protected override void BindUIData()
    {
        // The order must match RS.GuildCurrencyIDs, since amounts, cells and currencies are paired
        // by index. It is set before ShowShare, which loops over it.
        m_resItems = [view.m_UI_food, view.m_UI_wood, view.m_UI_stone, view.m_UI_gold];
        ShowRows();
        ShowShare();
        Every(1, Tick);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_btn_get.OnClick(Collect);
        view.m_btn_info_GameButton.OnClick(() =>
            HelpTip.CreateTip(ShareTip, view.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    private static void ShowYield(UI_Item_GuildTerrtroyResView row)
    {
        row.m_lbl_text_LanguageText.Set(RS.AllianceTerrtriyHeadTitle[PointGroup]);
        UI_Item_GuildDepotRes_SubView[] cells =
            [row.m_UI_Item_GuildDepotRes1, row.m_UI_Item_GuildDepotRes2, row.m_UI_Item_GuildDepotRes3, row.m_UI_Item_GuildDepotRes4];
        // A kind of point that the alliance does not hold has no entry and counts as 0.
        cells.Fill(cells.Length, (cell, i) => cell.Show(
            Data.Get<AllianceBuildingTypeDefine>(RS.GuildResPointIDs[i]),
            Alliance.Buildings.GetResPoint().GetValueOrDefault(RS.GuildResPointIDs[i])?.count ?? 0));
    }

    private static void ShowBuildings(UI_Item_GuildTerrtroyBuildingView row, AllianceBuildTypeTag tag)
    {
        var isFirst = tag.subItemRow == 0;
        // Set on each fill, because first and later rows share one template.
        row.gameObject.Rect()!.Height = isFirst ? FirstBuildingHeight : BuildingHeight;
        row.m_lbl_text_LanguageText.SetVisible(isFirst);
        row.m_lbl_text_LanguageText.text = isFirst ? Text(RS.AllianceTerrtriyHeadTitle[tag.buildType]) : "";

        UI_Item_GuildTerrtroyBuildingSingle_SubView[] subViews =
            [row.m_UI_Item_build1, row.m_UI_Item_build2, row.m_UI_Item_build3, row.m_UI_Item_build4, row.m_UI_Item_build5];
        var types = tag.subItemsData ?? [];
        // The types come first, then the flags. With six flags the first row has one type and four
        // flags, so slot 0 founds a flag and slot 1 shows subFlagData[0]. The second row has no
        // types, so its slot 0 shows subFlagData[0], the fifth flag. Flags take their type from
        // LockList[0].
        subViews.Fill(types.Count + (tag.subFlagData?.Count ?? 0), (slot, i) => slot.setData(
            tag.buildType, i < types.Count ? types[i] : tag.LockList[0], Alliance, tag.subItemRow, i,
            i < types.Count ? null : tag.subFlagData![i - types.Count]));
    }

    /// <summary>
    /// Tells whether the head shows the sign of building. One unfinished building in the group is
    /// enough; an empty group gives false.
    /// </summary>
    private static bool IsBuilding(AllianceBuildTypeTag head) => head.buildType switch
    {
        FortressGroup => head.LockList.Exists(type => Alliance.Buildings.GetFortressesByType(type.id) is { IsUnderConstruction: true }),
        CentreGroup => Alliance.Buildings.FindResourceCenter() is { IsUnderConstruction: true },
        _ => head.TagFlagData.Values.Any(flag => flag.IsUnderConstruction),
    };

    private void ShowRows()
    {
        // Assigned before Fill, because the callbacks look rows up in this field by index, and the
        // count must belong to the same list.
        m_buildTypesList = Of(Alliance.Buildings.GetTerritoryUIList());
        view.m_sv_list_ListView.Fill(m_buildTypesList.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => view.m_sv_list_ListView.ItemPrefabDataList[m_buildTypesList[item.index].prefab_index],
            GetItemSize = item => m_buildTypesList[item.index] switch
            {
                { prefab_index: HeadRow } => HeadHeight,
                { prefab_index: YieldRow } => YieldHeight,
                { subItemRow: 0 } => FirstBuildingHeight,
                _ => BuildingHeight,
            },
            ItemEnter = item => ShowRow(item.go!, m_buildTypesList[item.index]),
        });
    }

    private void ShowRow(SceneObject row, AllianceBuildTypeTag tag)
    {
        switch (tag.prefab_index)
        {
            case HeadRow:
                ShowHead(row.ViewAs<UI_Item_GuildTerrtroyTitleView>(), tag);
                break;
            case YieldRow:
                ShowYield(row.ViewAs<UI_Item_GuildTerrtroyResView>());
                break;
            default:
                ShowBuildings(row.ViewAs<UI_Item_GuildTerrtroyBuildingView>(), tag);
                break;
        }
    }

    private void ShowHead(UI_Item_GuildTerrtroyTitleView row, AllianceBuildTypeTag head)
    {
        const int ofText = 181104;
        row.m_lbl_name_LanguageText.text = head.HeadTitle;
        ClientUtils.LoadSprite(row.m_img_icon_PolygonImage, head.HeadIcon);
        // A max below 1 means that only the count is shown: 3 with max 0 gives "3", while with max
        // 10 both numbers go into the text.
        row.m_lbl_count_LanguageText.text = head.max >= 1 ? Text(ofText, head.num, head.max) : $"{head.num}";
        row.m_img_arrow_down_PolygonImage.SetVisible(!head.isSelected);
        row.m_img_arrow_up_PolygonImage.SetVisible(head.isSelected);
        row.m_img_build_PolygonImage.SetVisible(IsBuilding(head));
        row.m_btn_btn_GameButton.OnClick(() =>
        {
            // Flipped before ShowRows, since TerritoryRows.Of reads it to decide which rows exist.
            // The position is then looked up in the rebuilt list, and one more aims at the first
            // row below the head: a head at 2 scrolls to 3.
            head.isSelected = !head.isSelected;
            ShowRows();
            if (head.isSelected)
                view.m_sv_list_ListView.ScrollIntoView(m_buildTypesList.IndexOf(head) + 1);
        });
    }

    private void Tick()
    {
        // Grows the share first, so that ShowShare paints this second's amounts.
        Alliance.Share.GrowBySecond(Alliance.Buildings.GetResPoint());
        ShowShare();
    }

    private void ShowShare()
    {
        var share = Alliance.Share;
        m_total = 0;
        for (var i = 0; i < m_resItems.Length; i++)
        {
            // The cast cuts any fraction before adding, so 0.6 of one resource and 0.7 of another
            // make a total of 0 and not 1.
            m_resValues[i] = (long)share.GetPersonRes().GetValueOrDefault(RS.GuildCurrencyIDs[i]);
            m_total += m_resValues[i];
            m_resItems[i].SetRes(m_resValues[i], 1);
        }

        // Below the level a tap tells which it takes.
        view.m_btn_get.Enable(m_total > 0 || Proxy<PlayerProxy>().Level < Data.Config.allianceResourcePersonRequestLv);
        // The dot needs something to fetch, and then either a share that is grown up or an
        // alliance that holds no resource points.
        view.m_btn_get.m_img_redpoint_PolygonImage.SetVisible(
            m_total > 0 && (share.IsGrownUp || Alliance.Buildings.GetResPoint().Count == 0));
    }

    private void Collect()
    {
        var level = Data.Config.allianceResourcePersonRequestLv;
        // Comes before the check of the total, because below the level the button works even with
        // nothing to fetch and must still answer with the tip.
        if (Proxy<PlayerProxy>().Level < level)
        {
            Tip.CreateTip(LevelText, level).Show();
            return;
        }

        if (m_total < 1)
            return;

        // The amounts are gone from the share by the time the reply is told.
        var gains = m_resValues.ToArray();
        // Both callbacks use the copy, as ShowShare overwrites m_resValues with every tick. Coins
        // fly only on error code 0; the other path tells the same amounts as news and leaves out
        // those of 0.
        Request<MsgGS2CLGetGuildResourceDotAwardReply>(Alliance.SendGetResPoint, reply =>
        {
            if (reply.ErrorCode == 0)
                FlyHome(gains);
        }, missed: _ => RewardNews.Tell(gains.Zip(RS.GuildCurrencyIDs).Where(gain => gain.First > 0)
            .Select(gain => RewardNews.Of((EnumCurrencyType)gain.Second, gain.First))));
    }

    /// <summary>
    /// Only the amounts that have a cell are ever written by ShowShare. The rest stay 0 and are
    /// skipped, so m_resItems is not read past its end.
    /// </summary>
    private void FlyHome(long[] gains)
    {
        for (var i = 0; i < gains.Length; i++)
        {
            if (gains[i] > 0)
            {
                Global<GlobalEffectMediator>().FlyUICurrency(
                    (int)RS.GuildCurrencyIDs[i], gains[i], m_resItems[i].m_img_icon_PolygonImage.Object.Position);
            }
        }
    }
}
