/*
 * Runs a window of three pages: the list, the detail of one march or caravan, and the notes.
 * InitData has to come first, because it creates the notes and the page switcher that the rest
 * uses. A change of troop data calls ShowEntries, which rebuilds or refreshes the rows, and a tick
 * each second renews the countdowns; both also refill the detail while m_detailId is not 0. Each
 * change of page goes through ShowPage, which resets that id.
 */
namespace Client;

/// <summary>The overview of the player's marches, scouts and caravans, with the detail of one and the notes on commanding.</summary>
public sealed class UI_Win_ArmyShowMediator(SceneObject go) : WindowMediator<UI_Win_ArmyShowView>(go)
{
    private readonly TroopMainCreate m_entries = new();
    private MarchNotes m_notes = null!;
    private WindowPages m_pages = null!;

    /// <summary>The march or caravan whose detail is shown; 0 on the other pages.</summary>
    private long m_detailId;

    /// <summary>What the list shows, also of marches that have just come home.</summary>
    private List<TroopMainCreateData> m_shown = [];

    /// <summary>The template of each row that is laid out.</summary>
    private List<string> m_rows = [];

    private bool IsNotesOnly => view.data is ArmyShowViewData { OpenType: ArmyShowOpenType.ForExpedition };

    public override bool onMenuBackCallback()
    {
        // From the notes or the detail, back leads to the list and gives true. On the list itself,
        // or in a window opened for the notes alone, there is no page to return to and the answer
        // is false.
        if (IsNotesOnly || m_pages.Chosen is not { } page || page == view.m_pl_list_Animator.Object)
            return false;

        ShowArmys();
        return true;
    }

    public void ShowArmys() => ShowPage(view.m_pl_list_Animator);

    public void ShowList()
    {
        view.m_pl_notes_Animator.SetVisible(true);
        m_notes.Open();
        ShowPage(view.m_pl_notes_Animator);
    }

    protected override void Listen() => On(CmdConstant.OnTroopDataChanged, ShowEntries);

    protected override void InitData()
    {
        m_notes = new MarchNotes(view.m_sv_desc_ListView,
            [view.m_img_polygonImage1_PolygonImage, view.m_img_polygonImage2_PolygonImage, view.m_img_polygonImage3_PolygonImage]);
        m_pages = new(view.m_pl_list_Animator.Object, view.m_pl_notes_Animator.Object, view.m_pl_show_Animator.Object);
    }

    protected override void BindUIData()
    {
        // Opened for the notes alone, the window goes straight to them and starts no tick.
        if (IsNotesOnly)
        {
            view.m_UI_Model_Window_Type2.m_lbl_title_LanguageText.SetVisible(false);
            view.m_pl_list_Animator.SetVisible(false);
            ShowList();
            return;
        }

        // The entries are initialised before ShowEntries, which updates and reads them.
        m_entries.Init();
        ShowEntries();
        Every(1, Tick);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        // With only the notes there is no list behind them, so the back button closes the window.
        view.m_UI_Model_Window_Type2.setBackHandle(IsNotesOnly ? Close : ShowArmys);
        view.m_btn_blet_GameButton.OnClick(ShowList);
    }

    private void ShowDetail(TroopMainCreateData entry)
    {
        ShowPage(view.m_pl_show_Animator);
        view.m_pl_army.SetVisible(entry.landNodeData != null);
        view.m_UI_Item_ArmyShowLayOut.SetVisible(entry.landNodeData != null);
        view.m_pl_transport.SetVisible(entry.landNodeData == null);
        view.m_pl_load.SetVisible(entry.landNodeData == null);
        // Must come after ShowPage, which sets the id to 0; in the other order FillDetail would
        // look up 0 instead of this entry.
        m_detailId = entry.objectId;
        FillDetail();
    }

    private void ShowPage(Animator chosen)
    {
        m_pages.Show(chosen.Object);
        view.m_UI_Model_Window_Type2.m_btn_back_GameButton.SetVisible(chosen != view.m_pl_list_Animator);
        // Keeps Tick and ShowEntries from refilling a detail that is no longer on view. ShowDetail
        // sets its id again afterwards.
        m_detailId = 0;
    }

    /// <summary>What has come home has no detail any more.</summary>
    private void FillDetail()
    {
        // The id alone does not tell a march from a caravan, so both are tried in turn. If neither
        // is found, ShowArmys goes back to the list and clears the id, which ends the refilling.
        if (TroopHelp.GetArmyLandObjData(m_detailId) is { } army)
            ShowSoldiers(army);
        else if (TroopHelp.GetTransportLandObjData(m_detailId) is { } caravan)
            ShowLoad(caravan);
        else
            ShowArmys();
    }

    private void ShowEntries()
    {
        m_entries.Update();
        if (m_detailId != 0)
            FillDetail();

        var steady = view.m_sv_armys_ListView.Object.GetOrAdd<SteadyRows>();
        // The key joins type and id, so a scout and a march with the same id count as different
        // rows. The result can hold more than m_entries does, which is why everything below goes
        // by m_shown.
        m_shown = steady.Arrange(
            Enumerable.Range(0, m_entries.GetDataCount()).Select(i => m_entries.GetData(i)!), entry => ((entry.type, entry.objectId), null),
            ShowEntries, isNew: false);
        view.m_lbl_return_LanguageText.SetVisible(m_shown.Count == 0);

        // A row that keeps its place keeps its clips, and the tap that is just falling on it.
        List<string> rows = [.. m_shown.Select(entry => IsScout(entry) ? "UI_Item_Scout" : "UI_Item_ArmyShow")];
        // Only the templates are compared. If one march replaces another the names are equal and a
        // refresh is enough, as ItemEnter reads m_shown anew; if a scout replaces a march they
        // differ and the list is filled afresh. An empty list always goes on to Fill, so that old
        // rows are cleared.
        if (rows.Count > 0 && rows.SequenceEqual(m_rows))
        {
            view.m_sv_armys_ListView.ForceRefresh();
            return;
        }

        // Set before Fill, whose callback picks the template by index from this field and not from
        // the local list.
        m_rows = rows;
        view.m_sv_armys_ListView.Fill(rows.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => m_rows[item.index],
            ItemEnter = item =>
            {
                var entry = m_shown[item.index];
                if (IsScout(entry))
                    ShowScout(item.go!.ViewAs<UI_Item_Scout_SubView>(), entry.objectId);
                else
                    item.go!.ViewAs<UI_Item_ArmyShowView>().Show(entry, () => ShowDetail(entry));
                steady.Mark(item.go, item.index);
            },
        });
    }

    private static bool IsScout(TroopMainCreateData entry) => entry.type == TroopMainCreateDataType.Scout;

    private void ShowScout(UI_Item_Scout_SubView row, long objectId)
    {
        row.Leaving = Close;
        // If the scout is no longer known, a new record is passed, so the row is never given null.
        row.SetScoutInfo(Proxy<ScoutProxy>().GetSoutInfoById(objectId) ?? new ScoutProxy.ScoutInfo(1));
    }

    private void Tick()
    {
        if (m_detailId != 0)
            FillDetail();

        foreach (var (index, entry) in m_shown.Index())
        {
            // A row that is not laid out at the moment has no object and is skipped; ItemEnter
            // fills it when it comes into view.
            var row = view.m_sv_armys_ListView.GetItemByIndex(index)?.go;
            if (IsScout(entry))
                row?.ViewAs<UI_Item_Scout_SubView>().RefreshScoutInfo();
            else
                row?.ViewAs<UI_Item_ArmyShowView>().Tick();
        }
    }

    private void ShowSoldiers(ArmyLandObjData army)
    {
        // Highest rank first, then by type within a rank: rank 4 type 1, rank 4 type 3, rank 2
        // type 1. Kinds without a configuration come last, as null sorts below every rank.
        var kinds = SoldierProxy.ConvertSoldierData(army.soldiers)
            .OrderByDescending(kind => kind.ArmysCfg?.rank).ThenBy(kind => kind.ArmysCfg?.type).ToList();
        view.m_pl_leaders.Show(army);
        // The total is summed from the kinds listed below it, as long so that large counts do not
        // overflow.
        view.m_lbl_armyCount_LanguageText.Set(
            UI_Item_ArmyShowView.SoldiersText, ClientUtils.FormatComma(kinds.Sum(kind => (long)kind.Number)));
        view.m_UI_Item_ArmyShowLayOut.m_UI_Item_SoldierHead.Repeat(
            kinds.Count, (head, i) => head.SetSoldierInfo(SoldierProxy.GetArmyHeadIcon(kinds[i].Id), kinds[i].Number));
    }

    private void ShowLoad(TransportLandObjData caravan)
    {
        // Resources of less than 1 get no cell, though LoadOf still counts them in the total.
        var loads = caravan.transportResourceInfo.FindAll(resource => resource.load >= 1);
        ClientUtils.LoadSprite(view.m_img_char_PolygonImage, Data.Config.transportIcon);
        view.m_lbl_name2_LanguageText.text = TroopNames.OfCaravan(caravan.transportIndex);
        view.m_lbl_count2_LanguageText.text = UI_Item_ArmyShowView.LoadOf(caravan);
        view.m_UI_Model_ResourcesConsume.Repeat(
            loads.Count, (cell, i) => cell.SetRes((EnumCurrencyType)loads[i].resourceTypeId, loads[i].load));
    }
}
