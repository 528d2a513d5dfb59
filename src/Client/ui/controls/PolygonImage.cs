using Engine.UI;

namespace Client;

/// <summary>The game's image widget.</summary>
public class PolygonImage : Image
{
    /// <summary>The sprite that it shows or is loading by name. Clear it to have the same name loaded again.</summary>
    public string? assetName;
}
