using Engine.UI;

namespace Client;

/// <summary>One tree of talents, drawn from its rows: a seat is ten times a row from the bottom, plus a column from 1 to 5.</summary>
internal sealed class TalentTree
{
    private const int MiddleColumn = 3;

    private static readonly Vector2 s_step = new(96, 132);

    private readonly Dictionary<int, (HeroTalentGainTreeDefine Row, UI_Item_TalentSkillView View)> m_nodes = [];

    /// <summary>Each leads from what a talent needs, or from the tree's foot (id 0), to that talent.</summary>
    private readonly List<(Amount From, int To, UI_Item_TalentLine_SubView View)> m_lines = [];

    /// <param name="drawing">Its first child holds one line and one node, which are copied.</param>
    /// <param name="treeId">The row of <see cref="HeroTalentTypeDefine"/>.</param>
    /// <param name="colour">Of the rings round its talents.</param>
    /// <param name="tapped">Gets a talent's first row and its node.</param>
    public TalentTree(SceneObject drawing, int treeId, Color colour, Action<HeroTalentGainTreeDefine, SceneObject> tapped)
    {
        var container = drawing.GetChild(0);
        var (line, node) = (container.GetChild(0), container.GetChild(1));
        var rows = Data.All<HeroTalentGainTreeDefine>().Where(row => row.gainTree == treeId && row.level == 1)
            .OrderBy(row => row.ID).ToList();
        foreach (var row in rows)
        {
            foreach (var needed in Amount.ParseAll(row.pre_id).DefaultIfEmpty())
                AddLine(line, needed, row);
        }

        foreach (var (i, row) in rows.Index())
        {
            var copy = node.Copy(container);
            (copy.Name, copy.Rect()!.AnchoredPosition) = ($"UI_Item_TalentSkill_{i + 1:D2}", PlaceOf(row.seat_rank));
            m_nodes[row.ID] = (row, copy.ViewAs<UI_Item_TalentSkillView>());
            m_nodes[row.ID].View.Bind(row, colour, () => tapped(row, copy));
        }

        line.Destroy();
        node.Destroy();
    }

    /// <param name="hero">Whose talents.</param>
    /// <param name="page">On which page.</param>
    /// <param name="goal">A locked talent to which the way is marked, or 0.</param>
    /// <param name="showsLevels">False where the labels would be too small.</param>
    public void Paint(HeroProxy.Hero hero, int page, int goal, bool showsLevels)
    {
        int LevelOf(int id) => hero.GetTalentLevel(page, id);
        var path = m_nodes.ContainsKey(goal) ? HeroRules.TalentsToRaise(Data, LevelOf, goal, LevelOf(goal) + 1) : [];
        foreach (var (row, view) in m_nodes.Values)
            view.Paint(new Talent(hero, page, row), path.ContainsKey(row.ID), showsLevels);
        foreach (var (from, to, view) in m_lines)
        {
            var isOnPath = path.ContainsKey(to) && (from.Id == 0 || LevelOf(from.Id) < from.Count);
            view.m_img_path_PolygonImage.SetVisible(isOnPath);
            view.m_img_lit_PolygonImage.SetVisible(!isOnPath && LevelOf(to) > 0);
        }
    }

    private static Vector2 PlaceOf(int seat) => seat == 0 ? Vector2.Zero : s_step * new Vector2((seat % 10) - MiddleColumn, seat / 10);

    private void AddLine(SceneObject template, Amount needed, HeroTalentGainTreeDefine talent)
    {
        var source = Data.Find<HeroTalentGainTreeDefine>(needed.Id, 1);
        if (needed.Id != 0 && source == null)
        {
            Log.Error($"the talentGainTreeDefine is null id:{needed.Id}  level:{1}");
            return;
        }

        var (line, seat) = (template.Copy(template.Parent), source?.seat_rank ?? 0);
        var way = PlaceOf(talent.seat_rank) - PlaceOf(seat);
        line.Name = $"{seat}_{talent.seat_rank}";
        (line.Rect()!.AnchoredPosition, line.Rect()!.Width) = (PlaceOf(seat), way.Length());
        line.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
        m_lines.Add((needed, talent.ID, line.ViewAs<UI_Item_TalentLine_SubView>()));
    }
}
