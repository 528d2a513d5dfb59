namespace Gallery;

/// <summary>The sample scene: drag it, zoom with the wheel, tap a formation.</summary>
internal sealed class ScenePage : IPage
{
    public string Name => "scene";

    public void Open(int language) => SampleScene.Create(AppFolders.Content);
}
