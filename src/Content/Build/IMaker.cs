namespace Content;

/// <summary>Turns one family of sources into files that the game loads. The build finds every implementation by itself.</summary>
public interface IMaker
{
    /// <summary>A short lower-case name, used on the command line and in the cache.</summary>
    string Name { get; }

    /// <summary>
    /// Files and folders, relative to the checkout, on which the result depends: the sources and the maker's own code.
    /// The maker runs again only when one of them changes. Of a folder that is given as <see cref="NamedRecipes"/>, only some recipes count.
    /// </summary>
    IEnumerable<string> Inputs { get; }

    /// <summary>
    /// Whether it only reads and writes text. Such makers come first, so that a slip in a table is not told after minutes of drawing.
    /// </summary>
    bool IsQuick => !Inputs.Intersect(AtlasWriter.Inputs).Any();

    /// <summary>Writes the result into the empty folder <paramref name="output"/>, laid out as in the content folder.</summary>
    void Make(Workspace workspace, string output);
}
