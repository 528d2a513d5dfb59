namespace Client;

/// <summary>The square that marks what the tapped building, holy land or pass claims. There is at most one.</summary>
internal sealed class TerritoryArea
{
    /// <summary>The square's template has half the side 1, and a line that stands out a little.</summary>
    private const float HalfCell = 0.5f, Margin = 0.35f;

    private const string Template = "alliancebuildarea_bg";

    private readonly LoadedObjects<string> m_background = new();
    private LandObjDataBase? m_owner;

    /// <summary>The square's scale for a side in cells.</summary>
    public static Vector3 ScaleOf(int side) => new((TerritoryProxy.TerritoryPerUnit.X * side * HalfCell) + Margin);

    public void ClickLoadTerritoryBg(LandObjDataBase owner)
    {
        m_owner = owner;
        m_background.Load(Template, Template, _ => SetTerritoryBg());
        SetTerritoryBg();
    }

    public void RemoveOf(long objectId)
    {
        if (m_owner?.objectId == objectId)
            CleanTerritoryArea();
    }

    public void CleanTerritoryArea()
    {
        m_owner = null;
        m_background.Clear();
    }

    /// <summary>In cells.</summary>
    private static int GetMapObjectTerritorySize(LandObjDataBase data) =>
        TroopHelp.GroundOf(data.objectType, (data as TempleLandObjData)?.templeDefine?.level ?? 0)?.territory_area ?? 0;

    private static Color GetMapObjectTerritoryColor(LandObjDataBase data) =>
        data is GuildBuildingLandObjData building ? building.TerritoryColor : Color.White;

    private void SetTerritoryBg()
    {
        if (m_background[Template] is not { } square || m_owner is not { } owner)
            return;

        square.SetParent(Global<WorldMgrMediator>().GetRoot());
        square.Name = $"Area{owner.objectId}";
        square.Position = PosHelper.UnitV2ToClientUnitV3(TerritoryProxy.CellCentre(owner.objectPos));
        square.LocalScale = ScaleOf(GetMapObjectTerritorySize(owner));
        square.Get<ChangeColorHelper>()!.SetColor(GetMapObjectTerritoryColor(owner));
    }
}
