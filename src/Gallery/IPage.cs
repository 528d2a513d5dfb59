namespace Gallery;

/// <summary>One sample of the engine, chosen by name on the command line.</summary>
public interface IPage
{
    string Name { get; }

    /// <summary>Sets up the scene.</summary>
    /// <param name="language">The number given with --language; English unless told otherwise.</param>
    void Open(int language);
}
