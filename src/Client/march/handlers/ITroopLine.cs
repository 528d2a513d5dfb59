namespace Client;

/// <summary>The line of each march, and the stubs at a target for marches that are out of view.</summary>
public interface ITroopLine
{
    Color GetLineColor(long id);

    void AddTroopLine(long id, List<Vector2> path, Color color);

    bool isNeedCreateLine(long id);

    void UpdateLineColor(long id);

    void UpdateAllLineColor();

    void UpdateTroopLine(MapViewLevel level);
    void RemoveTroopLine(long id);

    void RemoveTroopLines();

    void SetAoiTroopLines(long id, List<Vector2> path, Color color);

    void RemoveAoiTroopLines(long id);

    void UpdateAoiTroopLinesColor(long id, Color color);
}
