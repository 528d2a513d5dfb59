using Engine.UI;

namespace Client;

/// <summary>The game's image widget.</summary>
public class PolygonImage : Image
{
    [Copied]
    private string? m_assetName;

    /// <summary>The sprite that it shows or is loading by name. Clear it to have the same name loaded again.</summary>
    public string? assetName
    {
        get => m_assetName;
        set => SetMeshValue(ref m_assetName, value);
    }

    /// <summary>Without a sprite an image is a plain rectangle, which must not flash up while its picture loads.</summary>
    protected override void BuildMesh(GraphicMesh mesh)
    {
        if (Sprite != null || string.IsNullOrEmpty(assetName))
            base.BuildMesh(mesh);
    }
}
