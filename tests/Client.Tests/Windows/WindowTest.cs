/*
 * Boots a client and gives derived tests windows that record what happens to them. Window makes a
 * new view type, registers a Probe under it and returns the record that the manager can show. When
 * the view loads, it finds its probe by its own type, takes the template from it and later starts
 * it as its mediator. The probes' callbacks and the manager's three listeners write to the one
 * Events list, so tests can compare the order of both.
 */
using Engine.UI;

namespace Client.Tests;

/// <summary>A booted client, and windows made to order whose mediators write down what happens to them.</summary>
public abstract class WindowTest : ClientTest
{
    private const string Template = """
        <window_root>
          <frame name="img_bg" size="400 300"/>
          <close_button name="btn_close" x="180" y="130"/>
        </window_root>
        """;

    /// <summary>
    /// Static because a view is created from its type alone and has no other way to reach its
    /// probe.
    /// </summary>
    private static readonly Dictionary<Type, Probe> s_probes = [];

    /// <summary>
    /// The last generated view type, nested into the next one: first ProbeView&lt;object&gt;, then
    /// ProbeView&lt;ProbeView&lt;object&gt;&gt;, so each window gets a key of its own.
    /// </summary>
    private Type _lastView = typeof(object);

    protected WindowTest()
    {
        // The dictionary outlives a test, while each test starts again from ProbeView<object>, so
        // old probes have to go.
        s_probes.Clear();
        Boot();
        LanguageUtils.SetLanguage((int)SystemLanguage.English);
        // The file name without its extension is the default Template of a probe.
        Files.Write(Path.Combine(DataFolder, "extra", "ui", "ProbeWindow.xml"), Template);
        Assets.Mount(Path.Combine(DataFolder, "extra"));
        Driver = new ScriptDriver(Clock) { Patience = 3 };
        Manager.AddShowUIListener(window => Events.Add($"{window} shown"));
        Manager.AddHideUIListener(window => Events.Add($"{window} hidden"));
        Manager.AddCloseUIListener(window => Events.Add($"{window} closing"));
    }

    protected static UIManager Manager => (UIManager)CoreUtils.uiManager;

    protected ScriptDriver Driver { get; }

    protected List<string> Events { get; } = [];

    /// <summary>
    /// Throws if the record was not made by Window in this test, as no probe is registered for its
    /// view class.
    /// </summary>
    protected static Probe ProbeOf(UIInfo window) => s_probes[window.viewClass];

    /// <summary>A record with a view class of its own.</summary>
    protected UIInfo Window(
        string name, UIViewInfo? preset = null, EnumMaskStatus mask = EnumMaskStatus.kNone, UIInfo? link = null, int group = 0)
    {
        _lastView = typeof(ProbeView<>).MakeGenericType(_lastView);
        s_probes[_lastView] = new Probe(name, Events);
        return new UIInfo(name, _lastView, preset ?? UI.s_popWin, mask, link == null ? null : [link], group: group);
    }

    /// <summary>A window like the resource bar.</summary>
    protected UIInfo Bar()
    {
        var bar = Window("Bar", new UIViewInfo(UIViewType.Window, UILayer.WindowPopLayer, UIAddMode.Link, UICloseMode.PopWin));
        bar.BehindParent = true;
        return bar;
    }

    /// <summary>Shows the windows one after the other and lets their clips end.</summary>
    protected void Open(params UIInfo[] windows)
    {
        foreach (var window in windows)
        {
            Manager.ShowUI(window, null, $"data of {window}");
            // Waiting here fixes the order: a window is active before the next one is asked for.
            StepUntil(() => window.IsActive);
        }

        Settle();
    }

    protected void Settle() => Pass(0.5);

    /// <summary>
    /// Counts 60 frames to a second, so Settle's 0.5 makes 30 steps; rounding keeps a
    /// floating-point error from costing a frame.
    /// </summary>
    protected void Pass(double seconds) => Step((int)Math.Round(seconds * 60));

    protected void PressBack()
    {
        InputFeed.PressKey(Key.Escape);
        Step(2);
    }

    protected static string TextOf(SceneObject? root, string name) => root!.FindDescendant(name)!.GetInChildren<Text>()!.text;

    protected sealed class Probe(string name, List<string> events) : GameMediator(name)
    {
        /// <summary>
        /// Read when the view loads, so a test has to change it before the window is shown.
        /// </summary>
        public string Template { get; set; } = "ProbeWindow";

        /// <summary>What the window's own code does at a moment of its life.</summary>
        public Dictionary<string, Action> At { get; } = [];

        public bool UsesBackKey { get; set; }

        public override void OnRemove() => Note("removed");

        public override void WinFocus() => Note("focus");

        public override void WinClose() => Note("close");

        public override void OpenAniEnd() => Note("opened");

        public override void Update() => Note("update");

        public override bool onMenuBackCallback() => UsesBackKey;

        protected override void InitData() => Note("start");

        protected override void BindUIData()
        {
        }

        protected override void BindUIEvent()
        {
        }

        /// <summary>
        /// Writes the event before it runs the test's action, so whatever that action sets off
        /// comes later in the list. A moment without an action is only written down.
        /// </summary>
        private void Note(string moment)
        {
            events.Add($"{MediatorName} {moment}");
            At.GetValueOrDefault(moment)?.Invoke();
        }
    }

    /// <summary>
    /// T is not used inside; it serves only to make the types differ.
    /// </summary>
    private sealed class ProbeView<T> : GameView
    {
        /// <summary>
        /// GetType gives the closed generic type, the same one that Window used as the key.
        /// </summary>
        private Probe Probe => s_probes[GetType()];

        public override void LoadUI(Action? action) => ViewBinder.Create(Probe.Template, this, action);

        public override void Start()
        {
            Probe.ViewComponent = gameObject;
            StartMediator(Probe);
        }

        public override void OnDestroy() => AppFacade.GetInstance().RemoveView(vb);
    }
}
