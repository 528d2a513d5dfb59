/*
 * Runs the equipment window: a tapped slot opens either the panel of the worn piece or the list of
 * fitting items, and a tapped item opens a second panel with the button to wear it. Cells report
 * taps through notifications, which Listen routes to OnSlotClick and ShowListEquipInfo. Wear and
 * TakeOff only ask BagProxy for the change; the replies arrive in OnChanged, which closes the
 * panels and redraws the slots. The steps share m_hero, m_curSlot and m_curEquipInfo, so a slot
 * must be selected before anything can be worn or taken off.
 */
using SprotoType;

namespace Client;

/// <summary>A hero's eight slots, over the hero screen: what is worn, what would fit, putting on and taking off.</summary>
public sealed class UI_Win_CaptainEquipMediator(SceneObject go) : WindowMediator<UI_Win_CaptainEquipView>(go)
{
    private const int LevelTooLowText = 166111, WornByOtherText = 166112, NoEquipmentText = 166113;
    private const int CellsPerEntry = 3;
    private const string WearReply = "611", TakeOffReply = "612";

    private HeroProxy.Hero m_hero = null!;
    /// <summary>
    /// Null while no slot is selected; Wear, TakeOff, Replace and FillList then do nothing to the
    /// equipment or list.
    /// </summary>
    private EquipSlot? m_curSlot;
    private EquipItemInfo? m_curEquipInfo;
    /// <summary>
    /// One flat list for all entries, three items to each. It can begin with a null that keeps a
    /// cell empty.
    /// </summary>
    private List<EquipItemInfo?> m_equipList = [];

    private IEnumerable<(EquipSlot Slot, UI_Item_CaptainEquipUse_SubView Cell)> Cells => view.m_UI_Item_EquipUse.Cells;

    public void AddCharListener(Action action) => view.m_btn_char_GameButton.OnClick(action);

    /// <summary>
    /// The two flags let a change in new items renew the red points without redrawing every icon.
    /// </summary>
    public void Refresh(bool content = true, bool redPoint = true)
    {
        foreach (var (_, cell) in Cells)
        {
            if (content)
                cell.Refresh();
            if (redPoint)
                cell.RefreshRedPoint();
        }
    }

    public override void WinClose()
    {
        // An open item list has hidden the hero list, which must come back when the window closes
        // over it.
        if (view.m_pl_mask.Object.Active)
            Notify(CmdConstant.HeroListVisible, true);
        Notify(CmdConstant.HeroEquipVisible, false);
    }

    protected override void Listen()
    {
        On(CmdConstant.ClickHeroEquip, key => OnSlotClick(EquipSlot.Parse(key)));
        On(CmdConstant.ClickHeroEquipItem, ShowListEquipInfo);
        On(CmdConstant.RefreshEquipRedPoint, () => Refresh(content: false));
        OnRaw(WearReply, reply => OnChanged(reply.BodyAs<Hero_HeroWearEquip.response>().result));
        OnRaw(TakeOffReply, reply => OnChanged(reply.BodyAs<Hero_TakeOffEquip.response>().result));
        On(CmdConstant.HeroEquipSwitchHero, SetHero);
        On(CmdConstant.UpdateHero, () => Refresh());
        On(CmdConstant.CaptainCanAndroidBack, canGoBack => UI.s_captainEquip.CanAndroidBack = canGoBack);
    }

    protected override void InitData()
    {
        UI.s_captainEquip.CanAndroidBack = true;
        view.m_pl_slots_Animator.Play(LanguageUtils.IsArabic() ? "OpenArb" : "OpenNoArb");
        SetHero(OpenData<HeroProxy.Hero>());

        var list = view.m_sv_equip_list_ListView;
        ClientUtils.PreLoadRes(view.gameObject, list.ItemPrefabDataList, (Dictionary<string, SceneObject> templates) =>
        {
            list.SetInitData(templates, new ListView.FuncTab { ItemEnter = FillEntry });
            // Templates arrive by callback, perhaps after a slot was tapped. FillList gave up then
            // for want of templates, so the open list is filled now.
            if (view.m_pl_mask.Object.Active)
                FillList();
        });
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_btn_title_GameButton.OnClick(() => HeroTips.ShowCivilisation(m_hero.config, view.m_btn_title_GameButton));
        view.m_btn_closeButton_GameButton.OnClick(HideEquipList);
        view.m_btn_closeButton1_GameButton.OnClick(HideEquipInfo);
        view.m_btn_closeButton2_GameButton.OnClick(HideListEquipInfo);
        view.m_btn_use.OnClick(Wear);
        // The button is grey when the hero's level is too low, but a tap must still reach Wear,
        // which explains the refusal.
        view.m_btn_use.AddDisableClickEvent(Wear);
        view.m_btn_drop.OnClick(TakeOff);
        view.m_btn_change.OnClick(Replace);
    }

    private void SetHero(HeroProxy.Hero hero)
    {
        m_hero = hero;
        view.m_lbl_heroname_LanguageText.Set(hero.config.l_nameID);
        view.m_lbl_title_LanguageText.Set(hero.config.l_appellationID);
        view.m_UI_Model_CaptainTalent.Repeat(hero.config.talent.Count, (cell, i) => cell.SetTalentId(hero.config.talent[i]));
        // config.star sets how many stars there are, hero.star how many are lit: with 3, indexes 0
        // to 2 light up.
        view.m_UI_Model_CaptainStar.Repeat(hero.config.star, (star, i) => star.setHight(hero.star > i));
        foreach (var (slot, cell) in Cells)
            cell.InitEquipForHero(slot.Key, hero);
    }

    private UI_Item_CaptainEquipUse_SubView CellOf(EquipSlot slot) => Cells.First(entry => entry.Slot == slot).Cell;

    private void Select(EquipSlot? chosen)
    {
        // Null clears the selection and returns the cells to normal; otherwise the chosen cell is
        // marked and the others fade.
        m_curSlot = chosen;
        foreach (var (slot, cell) in Cells)
        {
            if (chosen == null)
                cell.Normal();
            else
                cell.Selected(slot == chosen);
        }
    }

    private void OnSlotClick(EquipSlot slot)
    {
        if (CellOf(slot).Worn is { } worn)
            ShowBodyEquipInfo(slot, worn);
        else
            ShowEquipList(slot);
    }

    private void ShowBodyEquipInfo(EquipSlot slot, EquipItemInfo item)
    {
        Select(slot);
        view.m_pl_mask1.SetVisible(true);
        view.m_UI_Model_Equip1.Init(item);
        view.m_UI_Item_EquipAtt1.SetEquipItemInfo(item, isCaptainMain: true);
        EquipPlacing.PlacePanel(view.m_pl_equip_mes1, CellOf(slot).m_root_RectTransform);
    }

    private void ShowEquipList(EquipSlot slot)
    {
        var fitting = Proxy<BagProxy>().GetEquipItemsBySubType(slot.SubType);
        // Stops before anything is selected or hidden, so there is nothing to undo.
        if (fitting.Count == 0)
        {
            Tip.CreateTip(NoEquipmentText, Tip.TipStyle.Middle).Show();
            return;
        }

        Select(slot);
        view.m_pl_mask.SetVisible(true);
        Notify(CmdConstant.HeroListVisible, false);
        // The leading null, if any, leaves room for the slot itself. Items follow by falling
        // HeroID and then ItemID, so worn pieces come before those with HeroID 0.
        m_equipList =
        [
            .. new EquipItemInfo?[EquipPlacing.EmptyCellsAt(slot.Position)],
            .. fitting.OrderByDescending(item => (item.HeroID, item.ItemID)),
        ];
        FillList();
    }

    private void FillList()
    {
        var list = view.m_sv_equip_list_ListView;
        // Needs both the templates and a selected slot, and is therefore called from the load
        // callback as well as from ShowEquipList.
        if (!list.HasTemplates || m_curSlot is not { } slot)
            return;

        // Rounds up to whole entries: 7 places give (7 + 2) / 3 = 3 entries. The list is refreshed
        // before it is placed, because PlaceList takes its width from totalSize.
        list.RefreshAndRestPos((m_equipList.Count + CellsPerEntry - 1) / CellsPerEntry);
        EquipPlacing.PlaceList(list, CellOf(slot).m_root_RectTransform, slot.Position);
    }

    private void FillEntry(ListView.ListItem entry)
    {
        // Entry 1 takes places 3, 4 and 5. Places past the end give null, which hides the cell.
        EquipItemInfo? ItemIn(int cell) => m_equipList.ElementAtOrDefault((entry.index * CellsPerEntry) + cell);
        entry.go!.ViewAs<UI_Item_CaptainEquipList_SubView>().InitEquipItemInfo(ItemIn(0), ItemIn(1), ItemIn(2), m_hero);
    }

    private void ShowListEquipInfo(EquipItemInfo item)
    {
        m_curEquipInfo = item;
        view.m_pl_mask2.SetVisible(true);
        view.m_UI_Model_Equip2.Init(item);
        view.m_UI_Item_EquipAtt2.SetEquipItemInfo(item, isCaptainMain: true);
        // There is nothing to put on if this hero already wears the piece.
        view.m_btn_use.SetVisible(item.HeroID != m_hero.config.hero_id);
        view.m_btn_use.SetGray(!EquipLooks.CanWear(m_hero, Data.Get<EquipDefine>(item.ItemID)));
    }

    private void Wear()
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIEquipOn);
        if (m_curEquipInfo is not { } item || m_curSlot is not { } slot)
            return;

        var (equipment, heroId) = (Data.Get<EquipDefine>(item.ItemID), m_hero.config.hero_id);
        // Level is checked first, then whether the hero is away, and only then comes the question
        // about another wearer, so the player is not asked about a change that would be refused.
        // The slot was copied to a local, so a later change of m_curSlot does not alter what is
        // sent.
        if (!EquipLooks.CanWear(m_hero, equipment))
            Tip.CreateTip(LevelTooLowText, equipment.useLevel).Show();
        else if (!EquipLooks.RefusedOnMarch(heroId))
            EquipLooks.AskIfWorn(item, WornByOtherText, () => Proxy<BagProxy>().WearEquipment(heroId, item.ItemID, slot.Position));
    }

    private void TakeOff()
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIEquipOff);
        // RefusedOnMarch stands last because it also shows a tip, which should appear only if
        // there is something to take off.
        if (m_curSlot is { } slot && CellOf(slot).Worn != null && !EquipLooks.RefusedOnMarch(m_hero.config.hero_id))
            Proxy<BagProxy>().TakeOffEquipment(m_hero.config.hero_id, slot.Position);
    }

    private void Replace()
    {
        if (m_curSlot is not { } slot)
            return;

        // Clears m_curSlot, which is why the slot was copied above; ShowEquipList then selects it
        // again.
        HideEquipInfo();
        ShowEquipList(slot);
    }

    private void OnChanged(bool hasSucceeded)
    {
        // After a failure the panels and the selection stay, so the player can try again.
        if (!hasSucceeded)
            return;

        HideListEquipInfo();
        HideEquipList();
        HideEquipInfo();
        Refresh();
    }

    private void HideEquipInfo()
    {
        view.m_pl_mask1.SetVisible(false);
        Select(null);
    }

    private void HideEquipList()
    {
        // OnChanged calls this whichever panel was open; the check keeps it from announcing the
        // hero list when no item list had hidden it.
        if (!view.m_pl_mask.Object.Active)
            return;

        view.m_pl_mask.SetVisible(false);
        Select(null);
        Notify(CmdConstant.HeroListVisible, true);
    }

    private void HideListEquipInfo()
    {
        view.m_pl_mask2.SetVisible(false);
        // Forgetting the item makes a further Wear do nothing but play its sound.
        m_curEquipInfo = null;
    }
}
