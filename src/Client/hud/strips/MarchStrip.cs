/*
 * Lists the player's marches and turns touches on their rows into notifications for the map. Two
 * kinds of choice live side by side: one selected id, shown by a single frame that moves from row
 * to row, and a set of marked ids, shown by a tick on each row. The methods change this state and
 * then redraw, and OnTroopListItemEnter derives a row's look from it. Taps on troops wait for a
 * short timer that tells single from double, while a press hands over to DragOut, which reports
 * when the march has been pulled out.
 */
using Engine.UI;
using Protomsg;
using static Client.ArmyStatus;
using Kind = Client.TroopMainCreateDataType;

namespace Client;

/// <summary>The player's marches: a tap selects one, a double tap all, and a drag takes one onto the map.</summary>
public sealed class MarchStrip
{
    private const double DoubleTapSeconds = 0.2;
    private const float ScrollDistance = 100, PlateWidth = 92, BarePlateWidth = 40;
    private const ArmyStatus Undraggable = FAILED_MARCH | RALLY_WAIT | RALLY_JOIN_MARCH;
    /// <summary>
    /// Builds on Undraggable, so a march that collects or garrisons can still be dragged out but is
    /// left out of a double tap.
    /// </summary>
    private const ArmyStatus Unselectable = Undraggable | COLLECTING | GARRISONING;

    private readonly MainInterfaceView m_view;
    private readonly TroopMainCreate m_troopMainData = new();
    /// <summary>
    /// Keyed by object id and not by row, so marks stay with their marches when the list changes
    /// its order.
    /// </summary>
    private readonly HashSet<long> m_marked = [];
    /// <summary>
    /// 0 means that none is selected; a transport's row then takes the frame.
    /// </summary>
    private long m_selectedId;
    private bool m_isMultSelect;
    /// <summary>
    /// While it runs, a first tap is waiting to learn whether a second one follows.
    /// </summary>
    private Timer? m_clickTimer;

    public MarchStrip(MainInterfaceView view)
    {
        m_view = view;
        m_troopMainData.Init();
    }

    private ListView List => m_view.m_sv_list_view_ListView;

    private SceneObject Frame => m_view.m_img_Queue_Select_PolygonImage.Object;

    private IEnumerable<TroopMainCreateData> Entries =>
        Enumerable.Range(0, m_troopMainData.GetDataCount()).Select(index => m_troopMainData.GetData(index)!);

    /// <summary>
    /// An entry without land data fails here, which lets callers use landNodeData after this check.
    /// </summary>
    public static bool CheckCanDoubleClick(TroopMainCreateData entry) => entry.landNodeData is { } army
        && !TroopHelp.CheckIsJoinRallying(entry.objectId) && !TroopHelp.IsHaveAnyState(army.armyStatus, Unselectable);

    public void OnRefreshTroopView()
    {
        // Has to run before the count is read, as the rows are filled from this data by index.
        m_troopMainData.Update();
        var count = m_troopMainData.GetDataCount();
        var group = m_view.m_pl_queueGroup_CanvasGroup;
        (group.Alpha, group.Interactable, group.BlocksRaycasts) = (count > 0 ? 1 : 0, count > 0, count > 0);
        m_view.m_sv_list_view_LengthLimit.ShowRows(count);
        // With an unchanged count the existing rows are just redrawn. A new count, or an empty
        // list, goes through Fill, which also sets the row handler.
        if (count > 0 && count == List.ItemCount)
            Redraw();
        else
            List.Fill<UI_Item_MainIFArmView>(count, OnTroopListItemEnter);
        RefreshTroopsDispatchNum();
    }

    public void Redraw() => List.ForceRefresh();

    public void RefreshTroopsDispatchNum()
    {
        var (count, slots) = (Proxy<TroopProxy>().GetAllTroopCount(), Proxy<TroopProxy>().GetTroopDispatchNum());
        m_view.m_lbl_count_LanguageText.text = $"{count}/{slots}";

        // Scouts are not counted, so with only those out the plate is no wider than its icon. After a reconnect it waits for the town hall, which
        // tells how many may leave.
        var isCounted = count > 0 && slots > 0;
        m_view.m_lbl_count_LanguageText.SetVisible(isCounted);
        var plate = m_view.m_btn_symbol_GameButton.Object.Rect()!;
        // With 2 marches out of 5 slots the plate is 92 wide; with none out, or no slots known, it
        // is 40.
        plate.Size = plate.Size with { X = isCounted ? PlateWidth : BarePlateWidth };
    }

    /// <summary>The alliance's rallies that still gather, and the shortest wait.</summary>
    public void UpdateAssembleUI()
    {
        var rallies = Proxy<RallyTroopsProxy>();
        var count = rallies.GetRallyWaitCount();
        m_view.m_btn_Assemble_PolygonImage.SetVisible(count > 0);
        // With no rally left the button is hidden, so its texts need no update.
        if (count == 0)
            return;

        m_view.m_lbl_count_assemble_LanguageText.text = UIHelper.NumerBeyondFormat(count);
        m_view.m_lbl_time_assemble_LanguageText.text = $"{TimeSpan.FromSeconds(rallies.MinRallyWaitTime)}";
    }

    public void SetOpenSelectTroopImgByIndex(long objectId)
    {
        // An id without land data is ignored, and the earlier selection stays.
        if (TroopHelp.GetLandObjData(objectId) != null)
            Select(objectId);
    }

    public void SetCloseSelectTroopImgByIndex()
    {
        // The proxy's selection is cleared together with the strip's own, so the two do not
        // disagree.
        m_selectedId = Proxy<TroopProxy>().CurSelectTroopId = 0;
        Frame.SetActive(false);
    }

    /// <param name="isCheckInside">Takes only the marches that are in view.</param>
    public void DoubleClickTroopIcon(bool isCheckInside)
    {
        // The order of the tests matters: CheckCanDoubleClick rules out missing land data before
        // IsInView reads it. The list is made once, so that the last entry is known and the marks
        // match what was sent.
        var chosen = Entries.Where(entry => CheckCanDoubleClick(entry) && (!isCheckInside || IsInView(entry.landNodeData!))).ToList();
        foreach (var entry in chosen)
        {
            // One notification goes out for each march. With three chosen, the third carries
            // isMultLast = true, which tells the receiver that the group is complete.
            Notify(CmdConstant.TouchTroopSelect, new TouchTroopSelectParam
            {
                armyObjectId = entry.objectId, isOpenWin = true, isCameraFollow = false, isMultSelect = true,
                isMultLast = entry == chosen[^1],
            });
        }

        m_isMultSelect = true;
        Mark(chosen.Select(entry => entry.objectId));
    }

    public void ClearMarks()
    {
        m_isMultSelect = false;
        Mark([]);
    }

    public void ListItemSelctEffectCancel(long objectId)
    {
        // Outside a multiple selection the marks are left alone, and a march that was not marked
        // causes no redraw.
        if (m_isMultSelect && m_marked.Remove(objectId))
            Redraw();
    }

    /// <summary>Marks the marches that the player has picked up from inside a building.</summary>
    public void SelectLongPressBuildingTroops(List<ArmyLandObjData> troops) => Mark(troops.Select(army => army.objectId));

    /// <summary>
    /// The position of the object on the map is preferred; a march that has none is judged by the
    /// position in its data.
    /// </summary>
    public static bool IsInView(LandObjDataBase data) => Common.IsInViewPort(
        WorldMainCamera.Instance?.GetCamera(), data.gameobject.OrNull()?.Position ?? PosHelper.UnitV2ToClientUnitV3(data.objectPos));

    private void Mark(IEnumerable<long> objectIds)
    {
        // The set is emptied before the ids are read, so a lazy sequence built on m_marked itself
        // would arrive empty.
        m_marked.Clear();
        m_marked.UnionWith(objectIds);
        Redraw();
    }

    private void Select(long objectId)
    {
        m_selectedId = objectId;
        // The frame is hidden first because the chosen march may have no row in the list; the
        // redraw puts it back if it does.
        Frame.SetActive(false);
        Redraw();
    }

    private void OnTroopListItemEnter(UI_Item_MainIFArmView row, int index)
    {
        // The data can have become shorter than the list, in which case the row is left as it is.
        if (m_troopMainData.GetData(index) is not { } entry)
            return;

        // The first row gets no dividing line, as nothing stands above it.
        row.Show(entry, hasLine: entry.isShowLine && index > 0);
        row.m_img_choose_PolygonImage.SetVisible(m_marked.Contains(entry.objectId));
        // Decides who holds the frame: the selected march, or a transport while nothing is
        // selected.
        if (entry.objectId == m_selectedId || (m_selectedId == 0 && entry.type == Kind.Transport))
            SetSelectTroopImg(row.gameObject);
        else if (Frame.Parent == row.gameObject)
            Frame.SetActive(false);

        row.m_UI_Item_MainIFArm_GameButton.OnClick(() => OnTap(entry));
        var press = row.m_UI_Item_MainIFArm_UIPressBtn;
        // Rows are filled again for other marches, so the old press handlers must go, or a press
        // would also act on an earlier entry.
        press.RemoveAllPressClick();
        press.Register(0, isBgActived: entry.type == Kind.Troop);
        // Set to null for other kinds, which clears a callback left from a troop that used this
        // row.
        press.OnPointUpCallback = entry.type == Kind.Troop ? () => Notify(CmdConstant.ClearGlobalTouchMoveCollide) : null;
        if (entry.type == Kind.Troop)
            press.AddPressClick(() => OnPress(entry));
    }

    private void SetSelectTroopImg(SceneObject row)
    {
        Frame.SetParent(row);
        // As the first sibling, the frame is drawn behind the rest of the row.
        Frame.SetAsFirstSibling();
        Frame.Rect()!.AnchoredPosition = new Vector2(0, -3);
        Frame.SetActive(true);
    }

    private void OnTap(TroopMainCreateData entry)
    {
        // The frame moves at once, without waiting for the timer, so the tap is answered
        // immediately.
        Select(entry.objectId);
        if (entry.type != Kind.Troop)
        {
            var request = new TouchNotTroopSelect { objectId = entry.objectId };
            Notify(entry.type == Kind.Scout ? CmdConstant.TouchScoutSelect : CmdConstant.TouchTransportSelect, request);
        }
        else if (m_clickTimer is not { IsDone: false })
        {
            // The first tap acts after 0.2 seconds, unless a second one cancels it. The timer
            // belongs to the view's object.
            m_clickTimer = Timer.Start(DoubleTapSeconds, () => OnSingleTap(entry), owner: m_view.gameObject);
        }
        else
        {
            m_clickTimer.Cancel();
            // If several are already chosen, or this march cannot join a group, the second tap
            // does no more than cancel the first.
            if (!m_isMultSelect && CheckCanDoubleClick(entry))
                DoubleClickTroopIcon(isCheckInside: false);
        }
    }

    private void OnSingleTap(TroopMainCreateData entry)
    {
        // The view may have been switched off during the wait, and the tap is then dropped.
        if (!m_view.gameObject.ActiveInHierarchy)
            return;

        // A single choice ends a multiple one, so the marks go before the map is told.
        ClearMarks();
        Notify(CmdConstant.TouchTroopSelect, new TouchTroopSelectParam { armyObjectId = entry.objectId, isOpenWin = true });
    }

    private void OnPress(TroopMainCreateData entry)
    {
        // A rally on the move or in battle cannot be pulled out, nor can a march in one of the
        // Undraggable states.
        if (entry.landNodeData?.rallyMarchStatus is GuildMarchStatus.KGuildMarchStatusMoving or GuildMarchStatus.KGuildMarchStatusBattle
            || TroopHelp.IsHaveAnyState(entry.armyStatus, Undraggable))
            return;

        // The pointer must leave the rectangle while no more than 100 above or below its start;
        // farther than that, the movement belongs to the list's scrolling.
        DragOut.Watch(m_view.m_pl_PointRectangle, ScrollDistance, () =>
        {
            Select(entry.objectId);
            Notify(CmdConstant.SelectTroopDragMove, new TouchTroopSelectParam { armyObjectId = entry.objectId, isCameraFollow = false });
            // The pointer is still down at this moment, so the list is told that its drag has
            // ended; otherwise it would go on scrolling under the march being dragged.
            UIEvents.Send(List.Object, UIEventKind.EndDrag, new PointerEvent { Position = Input.PointerPosition });
        });
    }
}
