using Engine.UI;

namespace Client;

/// <summary>Where a technology stands in its tree; the height is above the middle of its column.</summary>
public readonly record struct TechnologySlot(int Id, int Column, int Location, float Height);

/// <summary>A technology in a tree, with the lines to those that need it. The academy and the alliance share it.</summary>
public partial class TechnologySubView
{
    /// <summary>The one technology whose line forks in a way of its own.</summary>
    internal const int SpecialFork = 121;

    /// <summary>A line's picture is this much higher than the distance between its ends.</summary>
    private const float LineMargins = 12;

    private static readonly float[] s_heights = [0, 228, 158, 150, 76, 0, -76, -150, -158, -228];

    /// <summary>How far above the middle of its column a technology stands, in the trees with nine slots.</summary>
    public static float HeightOf(int location) => s_heights.ElementAtOrDefault(location);

    /// <summary>Fills a column. Later nodes draw on top: lit lines cover unlit ones where they run together.</summary>
    public static void FillColumn<TNode, TRow>(
        TNode[] nodes, List<TRow> technologies, Func<TRow, bool> isLit, Func<TRow, float> heightOf, Action<TNode, TRow> fill)
        where TNode : TechnologySubView
    {
        var rows = technologies.OrderBy(isLit).ThenByDescending(heightOf).ToList();
        nodes.Fill(rows.Count, (node, i) =>
        {
            node.m_root_RectTransform.AnchoredPosition = node.m_root_RectTransform.AnchoredPosition with { Y = heightOf(rows[i]) };
            fill(node, rows[i]);
        });
    }

    protected void Show(string name, string icon, int level, int most, bool isOpen)
    {
        ClientUtils.LoadSprite(m_btn_research_PolygonImage, RS.ResearchBG[isOpen ? 1 : 0]);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);
        if (isOpen)
            m_img_iconBg_MakeChildrenGray.Normal();
        else
            m_img_iconBg_MakeChildrenGray.Gray();
        m_lbl_name_LanguageText.text = name;
        m_lbl_name_LanguageText.Color =
            ColorHelper.Instance!.GetColor(isOpen ? ColorEnumType.ResearchItemNormal : ColorEnumType.ResearchItemGray);
        m_img_warmth_PolygonImage.SetVisible(level > 0);
        m_lbl_barText_LanguageText.text = $"{level}/{most}";
        m_pb_bar_GameSlider.Value = (float)level / most;
    }

    /// <summary>To those that need it in the next column and in the one after.</summary>
    /// <param name="row">The technology.</param>
    /// <param name="dependents">Those that need it.</param>
    /// <param name="forkStyles">The tree's unlit and lit lines, by the number of their ends.</param>
    /// <param name="isLit">Which of the two to draw.</param>
    internal void DrawConnectors(TechnologySlot row, IEnumerable<TechnologySlot> dependents, string[][] forkStyles, bool isLit)
    {
        var next = dependents.Where(dependent => dependent.Column == row.Column + 1).ToList();
        var cross = dependents.Where(dependent => dependent.Column == row.Column + 2).ToList();
        var lit = isLit ? 1 : 0;
        var forks = forkStyles[lit];

        // A line to the column after the next runs straight through that one, and forks only behind it.
        Draw(m_img_lead_PolygonImage, cross.Count > 0 ? forks[0] : null, row, []);
        Draw(m_img_line2_PolygonImage, forks.ElementAtOrDefault(cross.Count - 1), row, cross);
        if (cross.Count > 0 && next.Count > 0)
        {
            var fork = row.Id == SpecialFork ? RS.ResearchLineSp1TO2[lit] : RS.ResearchSubAndCrossLine[lit].ElementAtOrDefault(next.Count);
            Draw(m_img_line_PolygonImage, fork, row, next);
        }
        else if (next is [var only] && only.Location != row.Location)
        {
            var step = RS.ResearchLineUpToDown[Math.Min(Math.Abs(only.Location - row.Location), RS.ResearchLineUpToDown.Length - 1)];
            Draw(m_img_line_PolygonImage, step[lit], row, next, isMirrored: only.Height > row.Height);
        }
        else
            Draw(m_img_line_PolygonImage, forks.ElementAtOrDefault(next.Count - 1), row, next);
    }

    /// <summary>Makes a line reach from this node's height to each of the targets.</summary>
    private static void Draw(
        PolygonImage line, string? sprite, TechnologySlot from, List<TechnologySlot> targets, bool isMirrored = false)
    {
        line.SetVisible(!string.IsNullOrEmpty(sprite));
        ClientUtils.LoadSprite(line, sprite);
        var rises = targets.Append(from).Select(end => end.Height - from.Height).ToList();
        var rect = line.Object.Rect()!;
        rect.Height = rises.Max() - rises.Min() + LineMargins;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = (rises.Max() + rises.Min()) / 2 };
        line.Object.LocalScale = new Vector3(1, isMirrored ? -1 : 1, 1);
    }
}
