using Engine.UI;

namespace Client;

/// <summary>A technology in its tree, with the lines to those that need it.</summary>
public partial class UI_ResearchSubItem_SubView
{
    /// <summary>The one technology whose line forks in a way of its own.</summary>
    internal const int SpecialFork = 121;

    /// <summary>A line's picture is this much higher than the distance between its ends.</summary>
    private const float LineMargins = 12;

    private ScienceDefine m_res = null!;

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    /// <summary>Its lines are lit once it is complete, or high enough for all that need it.</summary>
    public static bool IsLit(ScienceDefine row)
    {
        var level = Research.GetCrrTechnologyLv(row.id);
        return (level >= 1 && level == Research.GetTechnologyMaxLv(row.id)) || (Research.GetTechnologySub(row.id) ?? [])
            .TrueForAll(dependent => Amount.ParseAll(dependent.request_science).Find(needed => needed.Id == row.id).Count <= level);
    }

    public void setData(ScienceDefine row, bool hasFinger)
    {
        m_res = row;
        var (level, most, looks) = (Research.GetCrrTechnologyLv(row.id), Research.GetTechnologyMaxLv(row.id), Research.LooksOf(row));
        var isOpen = Research.CheckPreAllTechnology(row).Count == 0;
        m_pl_arrow.SetVisible(hasFinger);
        m_pl_effect.SetVisible(Research.Running?.technologyType == row.id);
        ClientUtils.LoadSprite(m_btn_research_PolygonImage, RS.ResearchBG[isOpen ? 1 : 0]);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, looks.Icon);
        if (isOpen)
            m_img_iconBg_MakeChildrenGray.Normal();
        else
            m_img_iconBg_MakeChildrenGray.Gray();
        m_lbl_name_LanguageText.text = looks.Name;
        m_lbl_name_LanguageText.Color =
            ColorHelper.Instance!.GetColor(isOpen ? ColorEnumType.ResearchItemNormal : ColorEnumType.ResearchItemGray);
        m_lbl_barText_LanguageText.text = $"{level}/{most}";
        m_pb_bar_GameSlider.Value = (float)level / most;
        DrawConnectors(row, Research.GetTechnologySub(row.id) ?? [], IsLit(row));
    }

    protected override void BindEvent() => m_btn_research_GameButton.OnClick(() => UI.s_ResearchUpdate.Show(m_res));

    /// <summary>Makes a line reach from this node's height to each of the targets.</summary>
    private static void Draw(PolygonImage line, string? sprite, ScienceDefine from, List<ScienceDefine> targets, bool isMirrored = false)
    {
        line.SetVisible(!string.IsNullOrEmpty(sprite));
        ClientUtils.LoadSprite(line, sprite);
        var rises = targets.Append(from).Select(end => ResearchItemView.HeightOf(end) - ResearchItemView.HeightOf(from)).ToList();
        var rect = line.Object.Rect()!;
        rect.Height = rises.Max() - rises.Min() + LineMargins;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = (rises.Max() + rises.Min()) / 2 };
        line.Object.LocalScale = new Vector3(1, isMirrored ? -1 : 1, 1);
    }

    /// <summary>To those that need it in the next column and in the one after.</summary>
    internal void DrawConnectors(ScienceDefine row, List<ScienceDefine> dependents, bool isLit)
    {
        var next = dependents.FindAll(dependent => dependent.columns == row.columns + 1);
        var cross = dependents.FindAll(dependent => dependent.columns == row.columns + 2);
        var lit = isLit ? 1 : 0;
        var forks = RS.ResearchLine[row.index == EResearchType.military ? 1 : 0][lit];

        // A line to the column after the next runs straight through that one, and forks only behind it.
        Draw(m_img_lead_PolygonImage, cross.Count > 0 ? forks[0] : null, row, []);
        Draw(m_img_line2_PolygonImage, forks.ElementAtOrDefault(cross.Count - 1), row, cross);
        if (cross.Count > 0 && next.Count > 0)
        {
            var fork = row.id == SpecialFork ? RS.ResearchLineSp1TO2[lit] : RS.ResearchSubAndCrossLine[lit].ElementAtOrDefault(next.Count);
            Draw(m_img_line_PolygonImage, fork, row, next);
        }
        else if (next is [var only] && only.location != row.location)
        {
            var step = RS.ResearchLineUpToDown[Math.Min(Math.Abs(only.location - row.location), RS.ResearchLineUpToDown.Length - 1)];
            var rises = ResearchItemView.HeightOf(only) > ResearchItemView.HeightOf(row);
            Draw(m_img_line_PolygonImage, step[lit], row, next, isMirrored: rises);
        }
        else
            Draw(m_img_line_PolygonImage, forks.ElementAtOrDefault(next.Count - 1), row, next);
    }
}
