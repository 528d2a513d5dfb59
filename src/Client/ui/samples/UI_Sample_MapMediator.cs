/*
 * Stands figures and a rune on the field and fills the parts of the map's pop-ups with fixed
 * texts. InitData creates the figures and collects them in m_figures, through which the buttons
 * later change their state or fade them together. NextCommands fills the march's pop-up and moves
 * it on one step at each call, the first of them from BindUIData. OnRemove takes back what the
 * sample left outside its own window.
 */
using static Client.SpriteAniBase.ENMU_SPRITE_STATE;
using static Client.UI_Item_IconAndTime_SubView;

namespace Client;

/// <summary>The sample of what marches and map objects are shown with: figures, markers, commands and the parts of pop-ups.</summary>
public sealed class UI_Sample_MapMediator(SceneObject go) : FieldSampleMediator<UI_Sample_MapView>(go)
{
    private const int SampleStatus = 20101, SampleHero = 1001, SampleRune = 1, PassTakenText = 500776;
    /// <summary>
    /// FullStrength is the full length of the march's bar. RuneObject is the id that AddRune stores
    /// the rune under and that the Rune button passes on.
    /// </summary>
    private const long FullStrength = 50_000, RuneObject = 1;

    private static readonly UIInfo s_window = new(UI_Sample_MapView.VIEW_NAME, typeof(UI_Sample_MapView), UI.s_popWin);
    private static readonly string[] s_figures = ["unit_hero_edric", "unit_cavalry_3", "unit_infantry_3", "unit_archer_3", "unit_siege_3"];

    private readonly GlobalEffectMediator m_markers = new();
    private readonly List<SpriteAniBase> m_figures = [];
    /// <summary>
    /// NextCommands steps it before use, so the first view shows two buttons and not one.
    /// </summary>
    private int m_commands = 1;
    /// <summary>
    /// Starts as false to match AddFigure, which fades each figure in.
    /// </summary>
    private bool m_isFaded;

    /// <summary>
    /// Closes the hub before showing the window, which is why s_window is private and callers come
    /// through here.
    /// </summary>
    public static void Open()
    {
        SampleWindows.Hub.Close();
        s_window.Show();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // AddRune registers this proxy without looking for an earlier one, so it has to go when
        // the window does, along with the rune it holds.
        AppFacade.GetInstance().RemoveProxy(nameof(WorldMapObjectProxy));
        // The node must be in the scene, as the result of Find is used without a check for null.
        TroopHelp.DestroyGoChild(Scene.Find("SceneObject/TroopLine_root")!);
    }

    protected override void InitData()
    {
        LookAtField(350);

        Color[] owners = [RS.blue, RS.green, RS.red];
        // Makes one row per kind of figure and one column per facing, 5 by 8, so 40 figures. The
        // three colours repeat down the rows: blue, green, red, blue, green.
        foreach (var (row, name) in s_figures.Index())
        {
            // Facings go in steps of 45 from 0 to 315. Columns run from x = -4.6 to 0.02 and rows
            // from z = 0.7 to -2.9.
            for (var facing = 0; facing < 8; facing++)
                AddFigure(name, new Vector3(-4.6f + (facing * 0.66f), 0, 0.7f - (row * 0.9f)), facing * 45, owners[row % owners.Length]);
        }

        AddRune();
    }

    protected override void BindUIData()
    {
        view.m_pl_player.setLine1(Text(570002), "[OAK]Oaks");
        view.m_pl_player.setLine2(Text(300005), "1,284,500", "#1c5a10");
        view.m_pl_player.setLine3(Text(145012), "36,210");
        view.m_pl_building.m_UI_Item_line1.setLine1(Text(570002), "[OAK]Oaks");
        view.m_pl_building.m_UI_Item_line2.setLine2(Text(300005), "820,000");
        view.m_pl_building.m_UI_Item_line3.setLine3(Text(145012), "4,150");
        view.m_pl_building.m_UI_Item_IconAndTime.Refresh(BuildingState.Protecting, ServerNow + 90_000, "map_landmark[barbarian_fort]");

        var neutral = view.m_pl_neutral;
        (neutral.m_lbl_title_LanguageText.text, neutral.m_lbl_levelDesc_LanguageText.text) = ("Holder", "Its holder's bonus");
        neutral.m_lbl_buffDesc_LanguageText.text = "Gathering speed +5%";
        neutral.m_UI_Item_line1.setLine1(Text(570002), "-");
        neutral.m_UI_Item_IconAndTime.Refresh(BuildingState.Fighting, ServerNow + 600, "map_site[village]");
        view.m_pl_buff.RefreshBuff(Data.Find<NormalStatusDefine>(SampleStatus));

        view.m_pl_two.m_pl_2g.SetVisible(true);
        view.m_pl_three.m_pl_3g.SetVisible(true);
        Caption(view.m_pl_two.m_UI_Model_2gbtn1, 500007);
        Caption(view.m_pl_two.m_UI_Model_2gbtn2, 500011);
        view.m_pl_three.m_UI_Model_3gbtn1.SetText(Text(500011));
        view.m_pl_three.m_UI_Model_3gbtn2.SetText(Text(500012));
        view.m_pl_three.m_UI_Model_3gbtn3.SetText(Text(500014));
        // Fills the march's pop-up, which nothing above has touched.
        NextCommands();
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back_GameButton.OnClick(() => onMenuBackCallback());
        // The lambdas read m_figures at the click, so they reach the figures that InitData added.
        UI_Sample_HubMediator.Offer(view.m_btn1, "Stand", () => m_figures.ForEach(figure => figure.SetState(IDLE)));
        UI_Sample_HubMediator.Offer(view.m_btn2, "March", () => m_figures.ForEach(figure => figure.SetState(MOVE)));
        UI_Sample_HubMediator.Offer(view.m_btn3, "Fight", () => m_figures.ForEach(figure => figure.SetState(FIGHT)));
        UI_Sample_HubMediator.Offer(view.m_btn4, "Fade", Fade);
        UI_Sample_HubMediator.Offer(view.m_btn5, "Commands", NextCommands);
        // Both markers are placed relative to the field, this one at z = -2 and the next at 0, so
        // they don't cover each other.
        UI_Sample_HubMediator.Offer(
            view.m_btn6, "No way", () => m_markers.AddTroopsLineStopEffect(Field.Position + new Vector3(0.8f, 0, -2)));
        UI_Sample_HubMediator.Offer(
            view.m_btn7, "Go there", () => m_markers.AddTroopsLineTipEffect(Field.Position + new Vector3(0.8f, 0, 0)));
        UI_Sample_HubMediator.Offer(view.m_btn_window1, "Rune", () => UI.s_pop_WorldTunes.Show(RuneObject));
        UI_Sample_HubMediator.Offer(view.m_btn_window2, "Victory", () => UI.s_FightVictory.Show(Text(PassTakenText, "Eagle Pass")));
    }

    /// <summary>
    /// Hides the button's second line and puts the text in the first LanguageText found among its
    /// children, which must exist.
    /// </summary>
    private static void Caption(TwoLineButtonSubView button, int textId)
    {
        button.ShowLineTwo(false);
        button.gameObject.GetInChildren<LanguageText>()!.Set(textId);
    }

    private void AddFigure(string name, Vector3 pos, float angle, Color owner)
    {
        var figure = Assets.Instantiate(name, Field).Get<SpriteAniBase>()!;
        // The position is local to the field, the figure's parent, so the grid moves along with
        // it.
        figure.Object.LocalPosition = pos;
        figure.SetDirection(angle);
        figure.UpdateUnitColor(owner, 0);
        figure.FadeIn();
        m_figures.Add(figure);
    }

    private void AddRune()
    {
        var model = Assets.Instantiate(Data.Get<MapItemTypeDefine>(SampleRune).modelId, Field);
        model.LocalPosition = new Vector3(-2.6f, 0, 3);
        // The server's coordinates come from the model's position in the world, so it must be
        // placed before this line.
        var place = PosHelper.ClientPosToServerV2(model.Position.XZ());
        var rune = new MapObjectInfoEntity
        {
            objectId = RuneObject, runeId = SampleRune, runeRefreshTime = ServerNow, objectPos = new() { x = place.X, y = place.Y },
            gameobject = model,
        };
        // The proxy has to be registered before the next line can fetch it and add the rune.
        AppFacade.GetInstance().RegisterProxy(new WorldMapObjectProxy());
        Proxy<WorldMapObjectProxy>().AddWorldObj(rune);
        WorldMgrMediator.ShowRuneEffect(rune, model);
    }

    private void Fade()
    {
        m_isFaded = !m_isFaded;
        // One lambda is chosen for the whole list, so the figures stay in step; the first press
        // fades them out.
        m_figures.ForEach(m_isFaded ? figure => figure.Fadeout() : figure => figure.FadeIn());
    }

    /// <summary>Each time one button more, and a march that has lost more.</summary>
    private void NextCommands()
    {
        // Goes round 1, 2, 3, 4 and back to 1.
        m_commands = (m_commands % 4) + 1;
        var march = view.m_pl_march.Object.ViewAs<UI_Pop_WorldArmyCmdView>();
        // Each further button costs a quarter of the strength: 1 leaves 50,000, 2 leaves 37,500, 3
        // leaves 25,000 and 4 leaves 12,500. Multiplying before dividing keeps the whole-number
        // result exact.
        var soldiers = FullStrength * (5 - m_commands) / 4;
        (march.m_lbl_playerName_LanguageText.text, march.m_lbl_count_LanguageText.text) =
            ("[OAK]Aldric", ClientUtils.FormatComma(soldiers));
        // The colour changes at each step too, as the remainder runs through 1, 2, 3 and 0.
        march.m_lbl_playerName_LanguageText.Color = HUDHelp.GetTroopColor((HUDHelp.TroopCampColor)(m_commands % 4));
        march.m_UI_Model_CaptainHead.SetHero(SampleHero);
        HUDHelp.SetBloodProgress(march.m_pl_sd_GameSlider_GameSlider, march.m_img_Fill_PolygonImage, FullStrength, soldiers);
        // Takes the first m_commands values of the enum, in the order of their numbers. A tap
        // shows the name of the button's own type.
        march.m_UI_Item_CMDBtns.SetBtnParams([.. Enum.GetValues<TroopHudIconType>().Take(m_commands).Select(type => new CMDBtnsParam
        {
            IconType = type, ClickParam = type, OnBtnClickListener = tapped => Tip.CreateTip($"{tapped}").Show(),
        })]);
    }
}
