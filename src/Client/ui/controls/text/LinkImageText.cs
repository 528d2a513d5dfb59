using Engine.Typography;
using Engine.UI;

namespace Client;

/// <summary>
/// A label with markup of its own: links that are underlined and tapped, marks that are coloured and framed, and emoji drawn as
/// pictures. The markup is taken out of the text that is shown.
/// </summary>
public partial class LinkImageText : LanguageText, IClickTarget, IHitFilter
{
    /// <summary>How far below the baseline a link's underline begins, in ems. It belongs to the link's box.</summary>
    private const float LinkDepth = 0.12f;

    private const float UnderlineHeight = 2;

    /// <summary>The text comes from an input field, with its emoji already replaced, and is shown as typed.</summary>
    public bool m_supportEmojiForInput;

    public bool m_supportEmoji;
    public bool m_supportMark;
    public bool m_supportHrefRegex = true;

    /// <summary>Taps beside its links reach what lies under it.</summary>
    public bool m_takesLinksOnly;

    private bool m_redrawUnderLine;

    /// <summary>Raised with the name of the link that was tapped.</summary>
    public Signal<string> onHrefClick { get; } = new();

    /// <summary>Every space of the shown text is a no-break space, so lines have to break at those.</summary>
    public override TextSettings Settings => base.Settings with { WrapAtNoBreakSpaces = true };

    protected override string ShownText
    {
        get
        {
            ParseIfChanged();
            return m_outputText;
        }
    }

    public void EnableClick(bool enable) => RaycastTarget = enable;

    public bool AcceptsHit(Vector2 screenPoint, Camera? camera) => !m_takesLinksOnly || LinkAt(screenPoint, camera) != null;

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (LinkAt(e.Position, e.Camera) is { } tapped)
            onHrefClick.Invoke(tapped.name);
    }

    protected override void ModifyQuads(Span<TextQuad> quads)
    {
        var layout = Layout;
        m_imagePoolUseIndex = 0;
        foreach (var mark in m_markInfos)
        {
            for (var i = mark.startIndex; i < Math.Min(mark.endIndex, quads.Length); i++)
                quads[i].Color = (Color32)mark.color.WithAlpha(mark.color.A * Color.A);
            if (!mark.JustColor)
                PlaceFrames(layout, mark);
        }

        PlaceEmoji(layout);
        foreach (var link in m_hrefInfos)
            FindBoxes(layout, link);
        m_redrawUnderLine = true;
        m_imageRefreshProcess = ImageRefreshProcess.RebuildMesh;
    }

    /// <summary>Objects cannot be made while meshes are built; made here, they are still drawn in the same frame.</summary>
    protected override void OnBeforeDraw()
    {
        if (m_redrawUnderLine)
            AddUnderLine();
        if (m_imageRefreshProcess == ImageRefreshProcess.RebuildMesh)
            ApplyImages();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        HideImagesFrom(0);
        if (!Enabled)
            HideUnderLinesFrom(1);
    }

    private HrefInfo? LinkAt(Vector2 screenPoint, Camera? camera)
    {
        var point = Vector2.Zero;
        return RectTransform.ScreenToLocal(screenPoint, camera, ref point)
            ? m_hrefInfos.Find(link => link.boxes.Exists(box => box.Contains(point)))
            : null;
    }

    private static void FindBoxes(TextLayout layout, HrefInfo link)
    {
        link.boxes.Clear();
        layout.GetBoxes(link.startIndex, link.endIndex, link.boxes);
        for (var i = 0; i < link.boxes.Count; i++)
        {
            var box = link.boxes[i];
            var line = layout.Lines[Math.Clamp(layout.LineAt(box.Center.Y), 0, layout.Lines.Length - 1)];
            var bottom = line.Baseline - LinkDepth * layout.FontSize - UnderlineHeight;
            link.boxes[i] = Rect.FromCorners(new Vector2(box.X, bottom), box.Max);
        }
    }

    private void AddUnderLine()
    {
        m_redrawUnderLine = false;
        var number = 1;
        foreach (var link in m_hrefInfos)
        {
            foreach (var box in link.boxes)
            {
                var name = $"line{number++}";
                var line = Object.Find(name)?.GetOrAdd<Image>() ?? GetNewImage(name);
                line.Object.SetActive(true);
                Place(line, new Vector2(box.Center.X, box.Y + (UnderlineHeight / 2)), new Vector2(box.Width, UnderlineHeight), link.color);
            }
        }

        HideUnderLinesFrom(number);
    }

    private void HideUnderLinesFrom(int number)
    {
        while (Object.ChildCount > 0 && Object.Find($"line{number++}") is { } line)
            line.SetActive(false);
    }
}
