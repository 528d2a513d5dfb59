/*
 * Ties the parts of the march window together around one MarchDraft. InitData creates the draft
 * and the panels that share it, BindUIData draws them for the first time, and BindUIEvent attaches
 * the buttons. Changes to heroes or presets come back through the callbacks given here and end in
 * Show; changes from elsewhere arrive as the messages in Listen. SendOff closes the window and
 * hands the march to MarchDispatch.
 */
using Engine.UI;

namespace Client;

/// <summary>The window in which a new march gets its heroes and soldiers. It is opened with an <see cref="OpenPanelData"/>.</summary>
public sealed class UI_Win_CreateArmyMediator(SceneObject go) : WindowMediator<UI_Win_CreateArmyView>(go)
{
    private const string GuideEffect = "UI_10009";
    private const int FingerFromAbove = 6;

    private MarchDraft m_draft = null!;
    private MarchDispatch m_dispatch = null!;
    private MarchHeroesPanel m_heroes = null!;
    private MarchSoldiersPanel m_soldiers = null!;
    private MarchPresetsPanel m_presets = null!;
    private SceneObject? m_funcGuideEffect;

    /// <summary>
    /// Resets the preset store, which outlives the window, and destroys the model that the order
    /// still holds.
    /// </summary>
    public override void WinClose()
    {
        Proxy<TroopProxy>().troopSave.RestSave();
        CoreUtils.assetService.Destroy(m_draft.Order.TakeModel());
    }

    /// <summary>
    /// The handlers look up the panels when a message arrives, not when they are registered, as the
    /// fields are empty until InitData has run.
    /// </summary>
    protected override void Listen()
    {
        On(CmdConstant.OnRefreshTroopSave, () => m_presets.ShowSlots());
        On(CmdConstant.OnRefreshSaveIndexViewBule, () => m_presets.ShowKnobs(TroopSaveNumType.Blue));
        On(CmdConstant.OnRefreshSaveIndexViewYellow, () => m_presets.ShowKnobs(TroopSaveNumType.Yellow));
        On(CmdConstant.OnRefreshSaveIndexViewRed, () => m_presets.ShowKnobs(TroopSaveNumType.Red));
        On(CmdConstant.OnRefreshSaveNumView, () => m_presets.ShowCount());
        On(CmdConstant.OnAutoRefreshSaveIndexView, colour => m_presets.JumpTo(colour));
        On(CmdConstant.FuncGuideMonsterPowerShow, PointAtOdds);
        On(CmdConstant.FuncGuideMonsterPowerHide, StopPointing);
        On(CmdConstant.ActionPowerChanged, () => m_soldiers.ShowActionPoints());
        On(CmdConstant.OnTroopDataChanged, () => Redraw(m_heroes.OnFreeHeroesChanged));
        On(CmdConstant.InSoldierInfoChange, () => Redraw(() =>
        {
            // The draft has to find the free soldiers first, because Refresh draws its rows from
            // them.
            m_draft.FindFreeSoldiers();
            m_soldiers.Refresh();
        }));
    }

    protected override void InitData()
    {
        // Comes first, since figures, dispatch and panels all work on this one draft.
        m_draft = new MarchDraft(OpenData<OpenPanelData>());
        var (figures, panels) = (new MarchFigures(m_draft), new MarchSidePanels(view));
        m_dispatch = new MarchDispatch(m_draft, figures);
        // After a change of heroes the blue button offers to clear. After a loaded preset, below,
        // it offers to fill, as a stored composition may leave room.
        m_heroes = new MarchHeroesPanel(view, m_draft, panels, () => Show(offerToClear: true));
        m_soldiers = new MarchSoldiersPanel(view, m_draft, figures);
        m_presets = new MarchPresetsPanel(view, m_draft, panels, () => Show(offerToClear: false));
        panels.Changed += m_heroes.LightPlace;
    }

    protected override void BindUIData()
    {
        // The button starts with clearing if there is no captain yet or no more soldiers can go,
        // and otherwise with filling up.
        Show(offerToClear: m_draft.Captain == null || m_draft.Soldiers.IsFilledUp);
        m_heroes.Greet();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_DoubleLineButton_Yellow.OnOrder(SendOff);
        m_heroes.Bind();
        m_soldiers.Bind();
        m_presets.Bind();
    }

    private void Show(bool offerToClear)
    {
        m_heroes.Show();
        m_soldiers.Show(offerToClear);
    }

    private void SendOff()
    {
        // Without approval the window stays open with the draft untouched by this method, so the
        // player can change it and try again.
        if (!m_dispatch.Approve())
            return;

        // Taken off before closing, so that a second tap during the closing can't send the march
        // twice.
        view.m_UI_Model_DoubleLineButton_Yellow.RemoveAllClickEvent();
        Close();
        m_dispatch.Send();
    }

    private void PointAtOdds() => CoreUtils.assetService.Instantiate(GuideEffect, effect =>
    {
        var line = view.m_lbl_compare_LanguageText;
        // The effect arrives in a callback, when the window may be gone. If the line still exists,
        // the previous effect makes way for the new one; if not, the new one is destroyed and
        // nothing is shown.
        CoreUtils.assetService.Destroy(line.Exists() ? m_funcGuideEffect : effect);
        if (line.IsMissing())
            return;

        // On the plate's exclamation mark it leaves the words free.
        var mark = view.m_Img_caveat_Image.Object.Find("img_icon")!;
        (m_funcGuideEffect = effect).SetParent(mark);
        // The effect's own hand is hidden, as the finger shown below does the pointing.
        effect.Find("img_hand")?.SetActive(false);
        (effect.LocalPosition, effect.LocalScale) = (new Vector3(mark.Rect()!.Rect.Center, 0), Vector3.One);
        // The finger closes neither by itself nor at a tap; StopPointing closes it together with
        // the effect.
        UIHelper.ShowFinger(new FingerTargetParam
        {
            AreaTarget = line.Object, IsAutoClose = false, IsClickClose = false, ArrowDirection = FingerFromAbove, IsUseRect = true,
            AreaRect = view.m_Img_caveat_Image.RectTransform.Size,
        });
    });

    private void StopPointing()
    {
        UI.s_fingerInfo.Close();
        CoreUtils.assetService.Destroy(m_funcGuideEffect);
    }
}
