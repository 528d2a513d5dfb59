/*
 * Stands six formations on the sample field and lets buttons order them about, thin them and
 * change how they are drawn. InitData prepares the tables, then asks for one template per side;
 * Add places each when it arrives and enters it in the list that all later orders walk through.
 * The current strength, zoom step and drawing mode are kept between presses. A side's soldiers are
 * never changed: Describe multiplies its base counts by the strength each time. OnRemove destroys
 * the formations and the troop lines.
 */
using static Client.ENMU_FORMATION_STATE;
using static Client.TroopHelp.ArmyCampType;

namespace Client;

/// <summary>The sample of formations: three pairs of enemies that stand, march, fight and thin out.</summary>
public sealed class UI_Sample_TroopsMediator(SceneObject go) : FieldSampleMediator<UI_Sample_TroopsView>(go)
{
    private const float Speed = 1.2f, Advance = 2.2f, Survivors = 0.3f;

    private static readonly UIInfo s_window = new(UI_Sample_TroopsView.VIEW_NAME, typeof(UI_Sample_TroopsView), UI.s_popWin);
    private static readonly float[] s_zooms = [600, 980, 2200];

    /// <summary>
    /// Neighbouring entries make a pair and roughly face each other. Homes are offsets from the
    /// field's position, and ways are directions of any length. A side with no soldiers gets the
    /// smaller radius in Add and a drawn line when it marches.
    /// </summary>
    private static readonly Side[] s_sides =
    [
        new("Formation", new(-5.4f, 3), new(1, 0), PlayerAndAlliance, 1001, 1002,
            [(10203, 3000), (10103, 5000), (10303, 1500), (10404, 900)]),
        new("barbarian_3", new(4.9f, 3), new(-1, 0), TroopHelp.ArmyCampType.Monster, 9001, 0,
            [(20103, 9000), (20203, 9000), (20303, 9000)]),
        new("Formation", new(-7, -3), new(1, 0.2f), Enemy, 1005, 0, [(10101, 300), (10102, 400), (10302, 100)]),
        new("guardian_1", new(1.4f, -1.8f), new(-1, -0.2f), TroopHelp.ArmyCampType.Monster, 9002, 0, [(20103, 9000), (20203, 9000)]),
        new("Formation", new(5.6f, -3.8f), new(0.5f, 1), PlayerAndAlliance, 1, 0, []),
        new("Formation", new(7.4f, -0.2f), new(-0.2f, -1), PlayerAndAlliance, 10, 0, []),
    ];

    private readonly List<(Side Side, MapFormation Formation)> m_formations = [];
    private float m_strength = 1;
    private int m_zoom;
    private bool m_isSimple;

    public static void Open()
    {
        SampleWindows.Hub.Close();
        s_window.Show();
    }

    public override void OnRemove()
    {
        m_formations.ForEach(each => CoreUtils.assetService?.Destroy(each.Formation.Object));
        TroopLineMgr.Instance?.DestroyAllTroopLine();
        base.OnRemove();
    }

    protected override void InitData()
    {
        LookAtField(s_zooms[0]);
        // The tables and the square data come before the templates, because Add describes its
        // formation through SquareHelper as soon as a template is made.
        FormationTables.InitCfgData();
        SquareHelper.Instance.InitUnitPrefabDict();
        TroopConfig.InitSquareData_S();
        foreach (var side in s_sides)
            CoreUtils.assetService.Instantiate(side.Template, made => Add(side, made));
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back_GameButton.OnClick(() => onMenuBackCallback());
        UI_Sample_HubMediator.Offer(view.m_btn1, "Stand", () => Order(IDLE));
        UI_Sample_HubMediator.Offer(view.m_btn2, "March", () => Order(MOVE));
        UI_Sample_HubMediator.Offer(view.m_btn3, "Fight", () => Order(FIGHT));
        UI_Sample_HubMediator.Offer(
            view.m_btn4, "Skills", () => m_formations.ForEach(each => each.Formation.TriggerSkill($"{each.Side.Hero}")));
        UI_Sample_HubMediator.Offer(view.m_btn5, "Losses", Thin);
        UI_Sample_HubMediator.Offer(view.m_btn6, "Zoom", () => Zoom(m_zoom + 1));
        UI_Sample_HubMediator.Offer(view.m_btn7, "Simple", SwitchMode);
    }

    /// <summary>
    /// The remainder wraps the step round: 600, 980, 2200, then step 3 gives index 0 and 600 again.
    /// InitData opens at index 0, which matches the initial m_zoom.
    /// </summary>
    private void Zoom(int step) =>
        WorldMainCamera.Instance!.SetCameraDxf(s_zooms[m_zoom = step % s_zooms.Length], WorldMainCamera.INVALID_FLOAT_VALUE);

    private void Add(Side side, SceneObject made)
    {
        // A template can arrive after the field is gone. It is not in m_formations yet, so
        // OnRemove could not have destroyed it, and it must be destroyed here.
        if (Field.IsMissing())
        {
            CoreUtils.assetService.Destroy(made);
            return;
        }

        made.SetParent(Field);
        var (formation, home) = (made.Get<MapFormation>()!, Field.Position.XZ() + side.Home);
        // The second point lies one way ahead of home, which gives the formation its facing.
        formation.InitPoisition(home, home + side.Way);
        formation.SetRadius(side.Soldiers.Length > 0 ? 2 : 0.6f);
        // Uses the strength of the moment, so a formation that arrives after a press of Losses is
        // as thin as the others.
        formation.InitFormation(side.Describe(m_strength), side.Color);
        m_formations.Add((side, formation));
    }

    private void Order(ENMU_FORMATION_STATE state)
    {
        // Lines of an earlier march go first; otherwise repeated marches would pile them up, and
        // they would stay under a stand or a fight.
        TroopLineMgr.Instance!.DestroyAllTroopLine();
        foreach (var (side, formation) in m_formations)
        {
            // The way is normalized so that Advance is a true distance whatever the length in the
            // table.
            var (home, way) = (Field.Position.XZ() + side.Home, side.Way.Normalized());
            // Fighters begin closer together. In the first pair the x positions go from -5.4 and
            // 4.9 to -3.2 and 2.7, so the gap shrinks from 10.3 to 5.9.
            var from = state == FIGHT ? home + (way * Advance) : home;
            // Moves the formation to its fighting place with start and end the same, before the
            // fight itself is set.
            if (state == FIGHT)
                formation.SetState(MOVE, from, from, Speed);
            // A fight is set twice in a row, any other state once.
            for (var times = state == FIGHT ? 2 : 1; times > 0; times--)
                formation.SetState(state, from, from + (way * Advance), Speed);
            if (state == MOVE && side.Soldiers.Length == 0)
                DrawLine([home, home + (way * 2 * Advance)], side.Color);
        }
    }

    /// <summary>
    /// The path and colour are set in the callback, as they need the line that the manager hands
    /// over there.
    /// </summary>
    private static void DrawLine(Vector2[] path, Color color) => TroopLineMgr.Instance!.CreateTroopLine(
        line =>
        {
            TroopLineMgr.Instance.SetTroopLinePath(line, path);
            line.SetColor(color);
            line.Fade(false);
        },
        "troop_line_send_troop");

    private void Thin()
    {
        // Two presses leave the share named by Survivors, as each multiplies by about 0.548: 3000
        // soldiers become 1643, then about 900. The strength goes on falling with further presses
        // until SwitchMode resets it.
        m_strength *= MathF.Sqrt(Survivors);
        m_formations.ForEach(each => each.Formation.SetFormationInfo(each.Side.Describe(m_strength)));
    }

    /// <summary>
    /// Also brings every side back to full strength. A formation that is no Troop is passed over by
    /// the cast and keeps the look it had.
    /// </summary>
    private void SwitchMode()
    {
        (m_isSimple, m_strength) = (!m_isSimple, 1);
        foreach (var (side, formation) in m_formations)
            (formation as Troop)?.SwitchShowMode(side.Describe(m_strength), side.Color, m_isSimple, isSampleModeMissRally: false);
    }

    private sealed record Side(
        string Template, Vector2 Home, Vector2 Way, TroopHelp.ArmyCampType Camp, int Hero, int Deputy, (int Kind, int Count)[] Soldiers)
    {
        public Color Color => TroopHelp.GetTroopAlignColor(Camp);

        /// <summary>
        /// Counts are cut to whole numbers, so a small squad can reach 0. Each kind may stand only
        /// once in a side's soldiers, since ToDictionary throws on a repeated key. Any template but
        /// "Formation" is described as barbarian.
        /// </summary>
        public string Describe(float strength) => SquareHelper.Instance.GetMapCreateTroopDes(
            Hero, Deputy, Soldiers.ToDictionary(each => each.Kind, each => (int)(each.Count * strength)),
            Template == "Formation" ? ENMU_FORMATION_TYPE.COMMON : ENMU_FORMATION_TYPE.BARBARIAN);
    }
}
