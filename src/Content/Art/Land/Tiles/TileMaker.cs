/*
 * Reads all tile shapes, then draws each and saves it under its TextureName; since reading comes
 * first, a bad recipe stops the work before any texture is saved.
 */
namespace Content;

/// <summary>Draws the texture of every tile shape.</summary>
internal sealed class TileMaker : IMaker
{
    public string Name => "tiles";

    public IEnumerable<string> Inputs =>
        [TileShape.Source, "src/Content/Art/Land/Tiles", "src/Content/Art/Land/Ground/Raster.cs", .. AtlasWriter.Inputs];

    public void Make(Workspace workspace, string output) =>
        Work.Each(TileShape.Read(RecipeLine.Read(workspace, TileShape.Source)),
            shape => Raster.SaveTexture(output, shape.TextureName, shape.Draw()));
}
