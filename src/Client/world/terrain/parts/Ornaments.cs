namespace Client;

/// <summary>Tells an ornament's shader how its tile is turned, so that it can face the camera all the same.</summary>
public sealed class AdorningRot : Component
{
    public float m_offsetRot;

    public void UpdateAdorningRotation(float euler) =>
        Get<Renderer>()?.Properties.SetFloat("_TreeRot", -float.DegreesToRadians(m_offsetRot + euler));
}

/// <summary>Keeps a picture on a turned tile facing the camera.</summary>
public sealed class TreeRot : Component, ITerrainPlaced
{
    public void UpdateTreeRot() => Object.Angles = new Vector3(45, 0, 0);

    public void OnPlaced(TerrainTileBrief tile, int lod) => UpdateTreeRot();
}

/// <summary>Tells a river's shader which way it runs.</summary>
public sealed class WaterFlow : Component
{
    public SceneObject m_river_plane = null!;

    /// <summary>It replaces all of the plane's own values.</summary>
    public void SetFlowDirection(float direction)
    {
        var values = m_river_plane.Get<Renderer>()!.Properties;
        values.Clear();
        values.SetFloat("_FlowDirection", direction);
    }
}
