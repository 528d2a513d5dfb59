using SkiaSharp;

namespace Content;

/// <summary>Composes pictures that show sprites at work: a city, a stretch of land. <c>--sheets</c> finds every implementation.</summary>
public interface ISheet
{
    /// <summary>Chooses it on the command line.</summary>
    string Name { get; }

    /// <summary>Each picture with its file's name, without ending.</summary>
    IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites);
}
