namespace Client;

/// <summary>Lies under the tiles: from afar the painted kingdom, from near the turf of the country that comes into view.</summary>
public sealed class BareGround : Component
{
    private Material m_painted = null!;

    protected override void OnCreate()
    {
        var ground = Get<MeshRenderer>()!;
        m_painted = ground.SharedMaterial;

        // The shore is far away, and neither wood nor mountain stands there.
        var dry = new Texture(1, 1);
        dry.Fill(new Color32(255, 0, 0, 255));
        ground.Properties.SetTexture("_Tile", dry);
    }

    protected override void OnBeforeDraw()
    {
        // A flight can lead to the very edge, beyond which there is no country.
        var (place, countries) = (WorldMainCamera.Instance!.viewCenter, TerrainManager.Instance!.Countries);
        var ahead = WorldMainCamera.Instance.Destination ?? place;
        Get<MeshRenderer>()!.SharedMaterial = TerrainManager.LodLevel <= TerrainManager.LastNearLevel
            && (countries.NameAt(ahead.X, ahead.Y) ?? countries.NameAt(place.X, place.Y)) is { } country
            ? Assets.Require<Material>($"land_{country}_tile")
            : m_painted;
    }
}
