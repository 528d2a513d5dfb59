namespace Content;

/// <summary>The soft spot under a figure. Frames have no shadow of their own: half of them are shown mirrored.</summary>
internal sealed class ShadowMaker : IMaker
{
    public string Name => "figures-shadow";

    public IEnumerable<string> Inputs => [.. AtlasWriter.Inputs, "src/Content/Art/Figures/ShadowMaker.cs"];

    public void Make(Workspace workspace, string output)
    {
        var spot = Pictures.Draw(36, 24, 2, canvas => canvas.Fill(Paints.Oval(18, 12, 12, 6.5f), Colours.Shadow.Faded(0.45f), blur: 2));
        var atlas = new AtlasWriter(Name);
        atlas.Add("unit_common", new DrawnSprite("shadow", spot) { Density = 2 });
        atlas.Write(output);
    }
}
