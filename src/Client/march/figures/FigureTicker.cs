using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Steps all figures of the scene. There can be ten thousand, so none has a timer or an update of its own: a frame touches only those
/// whose next picture is due and those that are away from their anchors.
/// </summary>
public sealed class FigureTicker : MonoSingleton<FigureTicker>
{
    /// <summary>After whatever moves or turns a formation.</summary>
    private const int LastOrder = 1000;

    /// <summary>A sum of frame times can miss a due time by a rounding error.</summary>
    private const double Tolerance = 1e-6;

    /// <summary>So many figures are fitted to a new zoom in one frame.</summary>
    private const int FittedAtOnce = 1500;

    private readonly List<Beat> m_beats = [];
    private readonly List<SpriteNode> m_busy = [], m_shown = [];
    private (float Zoom, bool IsCrowded) m_view;
    private int m_unfitted, m_nextToFit;

    public static bool IsCrowded => LevelDetailScalerManager.instance?.isGreatManySqureInScreen() == true;

    /// <summary>The size of figures at this zoom. Those that ride with a formation are drawn by it before their turn comes.</summary>
    internal StrongBox<float> UnitScale { get; } = new(1);

    /// <summary>
    /// Calls the figure's <see cref="SpriteAniBase.UpdateAnimation"/> after a delay and then at an interval, in game time.
    /// </summary>
    internal void Animate(SpriteAniBase figure, float delay, float interval)
    {
        if (figure.BeatSlot < 0)
        {
            figure.BeatSlot = m_beats.Count;
            m_beats.Add(default);
        }

        m_beats[figure.BeatSlot] = new Beat { Figure = figure, Due = Time.Now + delay, Interval = interval };
    }

    internal void StopAnimating(SpriteAniBase figure)
    {
        // When the game restarts, its figures can outlive the ticker that they began with.
        if (m_beats.ElementAtOrDefault(figure.BeatSlot).Figure == figure)
        {
            (m_beats[figure.BeatSlot] = m_beats[^1]).Figure.BeatSlot = figure.BeatSlot;
            m_beats.RemoveAt(m_beats.Count - 1);
        }

        figure.BeatSlot = -1;
    }

    /// <summary>Steps the node in every frame until it has nothing left to do.</summary>
    internal void Wake(SpriteNode node)
    {
        if (node.IsAwake)
            return;

        node.IsAwake = true;
        m_busy.Add(node);
    }

    internal void SetShown(SpriteNode node, bool isShown)
    {
        if (isShown)
        {
            node.ShownSlot = m_shown.Count;
            m_shown.Add(node);
        }
        else if (m_shown.ElementAtOrDefault(node.ShownSlot) == node)
        {
            (m_shown[node.ShownSlot] = m_shown[^1]).ShownSlot = node.ShownSlot;
            m_shown.RemoveAt(m_shown.Count - 1);
            node.ShownSlot = -1;

            // The one that has taken its place may have been behind the round.
            m_unfitted = m_unfitted > 0 ? m_shown.Count : 0;
        }
    }

    protected override void Init() => UpdateOrder = LastOrder;

    protected override void OnLateUpdate()
    {
        FitToView();
        StepNodes();
        StepPictures();
    }

    /// <summary>Their sizes and shadows, going round.</summary>
    private void FitToView()
    {
        UnitScale.Value = LevelDetailScalerManager.instance?.unitScale ?? 1;
        var view = (Common.GetLodDistance(), IsCrowded);
        if (view != m_view)
            (m_view, m_unfitted) = (view, m_shown.Count);

        for (var turns = Math.Min(m_unfitted, FittedAtOnce); turns > 0; turns--, m_unfitted--)
            m_shown[m_nextToFit = (m_nextToFit + 1) % m_shown.Count].OnUpdateLod();
    }

    private void StepNodes()
    {
        var kept = 0;
        for (var i = 0; i < m_busy.Count; i++)
        {
            var node = m_busy[i];
            if (node.IsAwake = node.IsRunning && node.Step(Time.UnscaledDelta))
                m_busy[kept++] = node;
        }

        m_busy.RemoveRange(kept, m_busy.Count - kept);
    }

    private void StepPictures()
    {
        var now = Time.Now;
        for (var i = m_beats.Count - 1; i >= 0; i--)
        {
            ref var beat = ref CollectionsMarshal.AsSpan(m_beats)[i];
            if (beat.Due > now + Tolerance)
                continue;

            beat.Due = now + beat.Interval;
            Guard.Run(static figure => figure.UpdateAnimation(), beat.Figure);
        }
    }

    private struct Beat
    {
        public SpriteAniBase Figure;
        public double Due;
        public float Interval;
    }
}
