namespace Client;

/// <summary>One line along a path, with marks at its ends if wanted. It can be laid, coloured and hidden while it loads.</summary>
public sealed class TroopLineInfo
{
    /// <summary>It is the line of one of the player's marches.</summary>
    public bool bIsOwner;

    private readonly SceneObject?[] m_linePart = new SceneObject?[2];
    private TroopLine? m_line;
    private Vector2[]? m_pathPos;
    private Color? m_lineColor;
    private bool m_isDestroyed;

    public enum LinePart
    {
        LineStart,
        LineEnd,
    }

    public bool IsActive { get; set; } = true;

    public static string GetLinePartPrefabName(LinePart part) => part switch
    {
        LinePart.LineStart => "troop_line_mine_start",
        LinePart.LineEnd => "troop_line_mine_end",
        _ => "",
    };

    /// <param name="isFade">It fades in.</param>
    /// <param name="template">Of the line.</param>
    /// <param name="isAddLinePart">Both ends get their marks.</param>
    public void LoadTroopLine(bool isFade, string template, bool isAddLinePart) =>
        LoadTroopLine(isFade, template, isAddLinePart ? [LinePart.LineStart, LinePart.LineEnd] : []);

    /// <summary>The same with the given marks, under a name of its own.</summary>
    public void LoadTroopLine(bool isFade, string template, LinePart[] parts, string? name = null) =>
        TroopLineMgr.Instance?.CreateTroopLine(
            line =>
            {
                m_line = line;
                if (m_isDestroyed)
                {
                    RemoveLine();
                    return;
                }

                line.Object.Name = name ?? line.Object.Name;
                if (m_lineColor is { } color)
                    ChangeLineColor(color);
                if (isFade)
                    line.Fade(false);
                SetTroopLinePath(m_pathPos);
                Array.ForEach(parts, LoadLinePart);
                line.Object.SetActive(IsActive);
            },
            template);

    public void LoadLinePart(LinePart part)
    {
        if (GetLinePartPrefabName(part) is not { Length: > 0 } template)
            return;

        CoreUtils.assetService.Instantiate(template, mark =>
        {
            if (m_line.IsMissing())
            {
                CoreUtils.assetService.Destroy(mark);
                return;
            }

            m_linePart[(int)part] = mark;
            mark.SetParent(m_line.Object);
            Place(part);
            if (m_lineColor is { } color)
                ChangeLinePartColor(part, color);
        });
    }

    /// <summary>Also tells the line's object, which keeps the mark there at every zoom.</summary>
    /// <returns>False without a path of two points.</returns>
    public bool GetLinePartPosition(LinePart part, out Vector3 pos)
    {
        pos = Vector3.Zero;
        if (m_pathPos is not [var first, .., var last])
            return false;

        if (part == LinePart.LineStart)
        {
            pos = PosHelper.UnitV2ToClientUnitV3(first);
            m_line?.lineStartPos = pos;
        }
        else if (part == LinePart.LineEnd)
        {
            pos = PosHelper.UnitV2ToClientUnitV3(last);
            m_line?.lineEndPos = pos;
        }

        return true;
    }

    public void SetTroopLinePath(Vector2[]? path)
    {
        if (path == null)
            return;

        m_pathPos = path;
        TroopLineMgr.Instance?.SetTroopLinePath(m_line, path);
        Place(LinePart.LineStart);
        Place(LinePart.LineEnd);
    }

    public void ChangeLineColor(Color color)
    {
        m_lineColor = color;
        TroopLineMgr.Instance?.SetTroopLineColor(m_line, color);
        ChangeLinePartColor(LinePart.LineStart, color);
        ChangeLinePartColor(LinePart.LineEnd, color);
    }

    public void ChangeLinePartColor(LinePart part, Color color) =>
        m_linePart.ElementAtOrDefault((int)part).OrNull()?.Get<ChangeColorHelper>()?.SetColor(color);

    public void SetActive(bool isActive)
    {
        IsActive = isActive;
        m_line.OrNull()?.Object.SetActive(isActive);
    }

    /// <summary>For good: what is still loading goes when it arrives.</summary>
    public void Destroy()
    {
        m_isDestroyed = true;
        RemoveLine();
    }

    public void RemoveLine()
    {
        TroopLineMgr.Instance?.DestroyTroopLine(m_line);
        m_line = null;
    }

    private void Place(LinePart part)
    {
        if (m_linePart[(int)part].OrNull() is { } mark && GetLinePartPosition(part, out var pos))
            mark.Position = pos;
    }
}
