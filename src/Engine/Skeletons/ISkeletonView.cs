namespace Engine;

/// <summary>A component that shows a skeleton, in the UI or in the scene.</summary>
public interface ISkeletonView
{
    SceneObject Object { get; }

    /// <summary>Setting it replaces the figure.</summary>
    SkeletonData? Data { get; set; }

    /// <summary>The skin of a new figure; without one, the data's default.</summary>
    string? InitialSkin { get; set; }

    /// <summary>What a new figure plays.</summary>
    string? StartingAnimation { get; set; }

    bool StartingLoop { get; set; }

    /// <summary>Holds the pose.</summary>
    bool Freeze { get; set; }

    /// <summary>The figure; null without data.</summary>
    Skeleton? Skeleton { get; }

    /// <summary>The object's units for each pixel of the skeleton.</summary>
    float UnitsPerPixel { get; }

    /// <summary>Replaces the figure by a new one with the initial skin and the starting animation.</summary>
    void Initialize();
}
