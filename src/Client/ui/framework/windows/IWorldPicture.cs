namespace Client;

/// <summary>The component of the world's camera that lets windows replace the live world by a still picture.</summary>
public interface IWorldPicture
{
    Camera Camera { get; }

    /// <summary>Draws the world once into a new texture, which the caller destroys.</summary>
    Texture GetPreviousRT();

    void ReleasePreviousRT();
}
