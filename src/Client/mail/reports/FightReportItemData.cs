namespace Client;

/// <summary>One row of a battle report: its template, and how to fill it.</summary>
public sealed record FightReportItemData(string Template, Action<SceneObject> Fill)
{
    public static FightReportItemData Of<TView>(string template, Action<TView> fill) where TView : class =>
        new(template, go => fill(go.ViewAs<TView>()));
}

/// <summary>What the tip on a marker of the report's chart shows, and where.</summary>
public sealed class FightReportReinforceTipData
{
    public List<TroopDelta> DataList = [];
    public required SceneObject Marker;

    public Vector3 WorldPos => Marker.Position;
}
