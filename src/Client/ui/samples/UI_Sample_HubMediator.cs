/*
 * Wires the hub's buttons, each opening a sample window, a scene, an alert or a tip. BindUIEvent
 * does it all through Offer, which sets a button's caption and its action. The frame buttons are
 * paired with SampleWindows.Frames; the rest are listed one by one. Alerts and most tips are built
 * inside the click action, so each click starts from a new one.
 */
namespace Client;

/// <summary>A button for each sample window and for each kind of alert and tip.</summary>
public sealed class UI_Sample_HubMediator(SceneObject viewComponent) : WindowMediator<UI_Sample_HubView>(viewComponent)
{
    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(() => CoreUtils.uiManager.CloseUI(SampleWindows.Hub));
        // Must stand in the same order as SampleWindows.Frames. Zip stops at the shorter list, so
        // a frame added there without a button here is silently left out.
        ButtonSubView[] frames =
        [
            view.m_btn_frame1, view.m_btn_frame2, view.m_btn_frame3, view.m_btn_frame4, view.m_btn_frame5, view.m_btn_frame6,
            view.m_btn_frame7,
        ];
        // The caption is the asset name without its first ten characters, the length of the
        // prefix. A shorter name would throw while the hub is being bound.
        foreach (var (button, window) in frames.Zip(SampleWindows.Frames))
            Offer(button, window.assetName["UI_Sample_".Length..], () => CoreUtils.uiManager.ShowUI(window));

        Offer(view.m_btn_story, "Story", () => UI_Sample_StoryMediator.Window.Show());
        Offer(view.m_btn_items, "Items", () => UI_Sample_ItemsMediator.Window.Show());
        Offer(view.m_btn_smithy, "Smithy", () => UI_Sample_SmithyMediator.Window.Show());
        Offer(view.m_btn_town, "Town", UI_Sample_TownMediator.Open);
        Offer(view.m_btn_speedUp, "Speed-up", () => UI.s_buildingSpeedUp.Show());
        Offer(view.m_btn_research, "Research", () => UI_Sample_ResearchMediator.Window.Show());
        Offer(view.m_btn_mail, "Mail", () => UI_Sample_MailMediator.Window.Show());
        Offer(view.m_btn_board, "Message board", SampleBoard.Open);
        Offer(view.m_btn_trial, "Trial by fire", SampleTrial.Open);
        Offer(view.m_btn_cells, "Cells", () => UI_Sample_CellsMediator.Window.Show());
        Offer(view.m_btn_invite, "Invite", SampleWindows.Invite);
        Offer(view.m_btn_collection, "Reinforced", () => SampleWindows.Collection.Show());
        Offer(view.m_btn_reinforce, "Reinforcing", () => SampleWindows.Reinforce.Show());
        Offer(view.m_btn_fortress, "Fortress", () => SampleWindows.Fortress.Show());
        Offer(view.m_btn_friend, "Search by id", () => SampleWindows.SearchById.Show());
        Offer(view.m_btn_army, "Army", () => UI.s_WinArmyConst.Show());
        Offer(view.m_btn_bonuses, "Bonuses", () => UI.s_ArmyBuff.Show());
        Offer(view.m_btn_troops, "Troops", UI_Sample_TroopsMediator.Open);
        // Close is passed as the show callback, so the hub goes away by way of the mock-up's
        // opening rather than before it.
        Offer(view.m_btn_mockUp, "Mock-up", () => UI.s_animationTest.Show(callback: Close));
        Offer(view.m_btn_map, "Map", UI_Sample_MapMediator.Open);
        // Uses the first row of the hero table, which therefore must not be empty when the button
        // is tapped.
        Offer(view.m_btn_hero, "Hero", () => SampleWindows.HeroIntroduction.Show((long)Data.All<HeroDefine>()[0].hero_id));
        Offer(view.m_btn_weather, "Weather", UI_Sample_WeatherMediator.Open);
        Offer(view.m_btn_woods, "Woods", UI_Sample_WoodsMediator.Open);
        Offer(view.m_btn_lists, "Lists", () => UI.s_listView.Show());
        Offer(view.m_btn_sounds, "Sounds", () => UI.s_testUIInfo.Show());
        // Three won stages give a mix of stars and of taken and open rewards; the next button
        // starts with none won.
        Offer(view.m_btn_expedition, "Expedition", () => SampleExpedition.Open(won: 3));
        Offer(view.m_btn_firstStage, "First stage", () => SampleExpedition.Open(won: 0));
        Offer(view.m_btn_alert1, "Two buttons", () => Choice().Show());
        // Has no left button, unlike the alerts made by Choice, and gives the right one a
        // countdown of 10.
        Offer(view.m_btn_alert2, "Countdown", () => SampleWindows.Question().SetRightButton(countdown: 10).Show());
        Offer(view.m_btn_alert3, "Price", () => Choice().SetCurrencyRemind(currency: 1200).Show());
        Offer(view.m_btn_alert4, "Toggle", () => Choice().SetAlertToggle().Show());

        // The same text twice, to get a tip that is longer than the usual one.
        var longText = $"{Text(1910003)} {Text(1910003)}";
        // Made once here and reused by each tap on "Other". FillCall then puts the text into the
        // object made for that tip.
        var call = new Tip.OtherAssetData(UI_Common_AggregationView.VIEW_NAME, FillCall, showTimer: 2);
        Offer(view.m_btn_tip1, "Top", () => SampleWindows.Remark().Show());
        Offer(view.m_btn_tip2, "Long", () => Tip.CreateTip(longText).Show());
        Offer(view.m_btn_tip3, "Help", () => SampleWindows.Remark().SetStyle(Tip.TipStyle.AllianceHelp).Show());
        Offer(view.m_btn_tip4, "Middle", () => SampleWindows.Remark().SetStyle(Tip.TipStyle.Middle).Show());
        Offer(view.m_btn_tip5, "City", () => Tip.CreateTip(1910005, Tip.TipStyle.City).Show());
        Offer(view.m_btn_tip6, "Other", () => Tip.CreateTip(call).Show());
        Offer(view.m_btn_tip7, "Drag hint", ToggleDragHint);
    }

    /// <summary>
    /// The common start for the alerts with two buttons; callers add a price or a toggle before
    /// they show it.
    /// </summary>
    private static Alert Choice() => SampleWindows.Question().SetLeftButton().SetRightButton();

    /// <summary>
    /// The button needs a LanguageText among its children, or setting the caption fails. Captions
    /// are set as given, not looked up by a text id.
    /// </summary>
    internal static void Offer(ButtonSubView button, string caption, Action action)
    {
        button.gameObject.GetInChildren<LanguageText>()!.text = caption;
        button.OnClick(action);
    }

    /// <summary>
    /// The tip's object comes without its view component, so it is added here before the label can
    /// be reached.
    /// </summary>
    private static void FillCall(SceneObject tip) =>
        MonoHelper.AddHotFixViewComponent<UI_Common_AggregationView>(tip).m_lbl_message_LanguageText.Set(1910003);

    /// <summary>
    /// Asks the window itself whether it is open instead of keeping a flag, so the button still
    /// does the right thing after the hint was closed in another way.
    /// </summary>
    private static void ToggleDragHint()
    {
        if (UI.s_longDragTip.IsOpen)
            UI.s_longDragTip.Close();
        else
            UI.s_longDragTip.Show();
    }
}
