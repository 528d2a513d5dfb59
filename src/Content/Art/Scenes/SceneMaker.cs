namespace Content;

/// <summary>Paints the scenes of windows: the kit's landscapes, with people and buildings in them.</summary>
internal sealed class SceneMaker() : LayeredSpriteMaker("scenes")
{
    public const string Recipes = "assets/art/scenes";

    public override IEnumerable<string> Inputs => [.. base.Inputs, "src/Content/Art/Scenes", .. SceneModels.Inputs];

    protected override KitComposer ComposerOf(Workspace workspace, List<RecipeLine> library) => new(
        workspace, [.. library, .. RecipeLine.Read(workspace, Recipes).Where(line => line.Section == "parts")], new SceneModels(workspace));
}
