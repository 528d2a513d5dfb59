/*
 * Gathers marching paths by entity id from server notices, and shows those of one id as coloured
 * lines next to a debug panel. Listen fills m_dicMapTroop; Draw lets the developer pick an id, and
 * Select passes it to ShowTroopLine, which rebuilds the lines under m_troopLineRoot. ShowUI puts
 * up or takes down the panel without touching the gathered paths.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Collects the paths of all marches that the server tells of, and draws those of one of them in colours of their own. Its panel is up
/// while a developer looks at them; it can collect without.
/// </summary>
public sealed class TroopLineMediator : GameMediator
{
    public const string NameMediator = nameof(TroopLineMediator);

    private const string RecordKey = "TroopLineRecord", Template = "troop_line_mine";
    private const float ButtonHeight = 100;
    private const int Unchosen = -1;

    /// <summary>
    /// Keeps the order of arrival, so a position in the toolbar is also the position of the id
    /// here.
    /// </summary>
    private readonly OrderedDictionary<string, List<Vector2[]>> m_dicMapTroop = [];
    private bool m_bRecordInBack = Preferences.GetInt(RecordKey) == 1;
    private SceneObject? m_root, m_troopLineRoot;
    private string m_currentID = "";
    private int m_nSelectedID = Unchosen;

    public override void OnRemove()
    {
        base.OnRemove();
        ShowUI(false);
    }

    public void ShowUI(bool isShown)
    {
        // The lines go first: their root hangs under m_root, and they must be handed back to
        // TroopLineMgr before it is destroyed.
        DestroyLines();
        m_root.OrNull()?.DestroyNow();
        m_root = null;
        if (!isShown)
            return;

        m_root = new SceneObject(NameMediator);
        m_root.Add<OnGuiHandler>().BindEvent(Draw);
    }

    public void ShowTroopLine(string id)
    {
        DestroyLines();
        // The callbacks hold this local root, not the field, which may point to a newer root by
        // the time a line is ready.
        var root = m_troopLineRoot = new SceneObject("TroopLine", m_root);
        foreach (var path in m_dicMapTroop.GetValueOrDefault(id) ?? [])
            TroopLineMgr.Instance!.CreateTroopLine(line => Add(root, line, path), Template);
    }

    protected override void Listen() => On<MsgGS2CLEntityMovePathNotice>(notice =>
    {
        // An empty notice must not put an id without paths into the toolbar.
        if (notice.Paths.Count == 0)
            return;

        var id = $"{notice.EntityId}";
        if (!m_dicMapTroop.TryGetValue(id, out var paths))
            m_dicMapTroop[id] = paths = [];
        // Each notice adds one path, so three notices for an entity give three lines.
        paths.Add([.. notice.Paths.Select(PosHelper.ServerPosToClientV2)]);
    });

    private static void Add(SceneObject root, TroopLine line, Vector2[] path)
    {
        // The root may be gone before the line arrives; the line then goes back to the manager.
        if (root.IsMissing())
        {
            TroopLineMgr.Instance!.DestroyTroopLine(line);
            return;
        }

        // Named before it is attached, so the count leaves it out: the first line is "0", the
        // third "2".
        line.Object.Name = $"{root.ChildCount}";
        line.Object.SetParent(root);
        line.SetColor(new Color(Dice.Value, Dice.Value, Dice.Value));
        TroopLineMgr.Instance!.SetTroopLinePath(line, path);
    }

    private void DestroyLines()
    {
        if (m_troopLineRoot.OrNull() is not { } root)
            return;

        foreach (var line in root.Children)
            TroopLineMgr.Instance?.DestroyTroopLine(line.Get<TroopLine>());
        root.DestroyNow();
        m_troopLineRoot = null;
    }

    private void Draw(DebugGui gui)
    {
        // An id that is not held gives -1, and the one added last is taken: index 2 of three.
        if (m_nSelectedID == Unchosen && m_dicMapTroop.Count > 0)
            Select(m_dicMapTroop.IndexOf(m_currentID) is >= 0 and var known ? known : m_dicMapTroop.Count - 1);

        var picked = gui.Toolbar(m_nSelectedID, [.. m_dicMapTroop.Keys], ButtonHeight);
        if (picked != m_nSelectedID)
            Select(picked);
        if (m_troopLineRoot.OrNull() is { ChildCount: > 0 } lines)
            DrawSlider(gui, lines);

        gui.BeginVertical(Screen.Width / 10f);
        // New notices do not redraw by themselves; this brings in paths that came since the id was
        // picked.
        if (gui.Button("刷新显示行军线", ButtonHeight))
            ShowTroopLine(m_currentID);
        if (gui.Button("清除历史", ButtonHeight))
        {
            m_dicMapTroop.Clear();
            DestroyLines();
        }

        if (gui.Toggle(m_bRecordInBack, "后台录制(启动自动开启)") != m_bRecordInBack)
            SwitchRecording();

        // Windows must not change while the panel is being drawn.
        if (gui.Button("退出", ButtonHeight))
            Timer.Start(0.01, Leave);
        gui.EndVertical();
    }

    private static void DrawSlider(DebugGui gui, SceneObject lines)
    {
        var all = lines.Children.ToArray();
        var shown = all.Count(line => line.Active);
        // Rounds up, so 2.3 of 5 lines shows the first three, and only 0 hides them all.
        var wanted = (int)MathF.Ceiling(gui.Slider(shown, 0, all.Length));
        for (var i = 0; wanted != shown && i < all.Length; i++)
            all[i].SetActive(i < wanted);
    }

    private void Select(int index)
    {
        (m_nSelectedID, m_currentID) = (index, m_dicMapTroop.GetAt(index).Key);
        ShowTroopLine(m_currentID);
    }

    private void SwitchRecording()
    {
        m_bRecordInBack = !m_bRecordInBack;
        Preferences.SetInt(RecordKey, m_bRecordInBack ? 1 : 0);
        Preferences.Save();
    }

    private void Leave()
    {
        UI.s_mainInterface.Show();
        // While recording in the background only the panel goes, and the mediator stays to
        // collect.
        if (m_bRecordInBack)
            ShowUI(false);
        else
            GlobalBehaviourManger.Instance.RemoveGlobalMediator(NameMediator);
    }
}
