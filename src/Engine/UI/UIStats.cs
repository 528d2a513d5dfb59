namespace Engine.UI;

/// <summary>Running totals of the toolkit's work. None of them grows while nothing changes.</summary>
public static class UIStats
{
    /// <summary>Layout trees rebuilt.</summary>
    public static long Layouts { get; internal set; }

    /// <summary>Meshes of single graphics rebuilt.</summary>
    public static long MeshRebuilds { get; internal set; }

    /// <summary>Canvases whose combined mesh was rebuilt; each is one upload when it is next drawn.</summary>
    public static long Uploads { get; internal set; }
}
