namespace Engine.Tests;

/// <summary>Gives a test a mounted content folder of its own to write files into before it loads anything.</summary>
public abstract class ContentTest : EngineTest
{
    protected ContentTest()
    {
        Assets.Mount(Folder);
        TemplateTypes.RegisterNeighboursOf<ContentTest>();
    }

    protected string Folder { get; } = Directory.CreateTempSubdirectory("content-test-").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    protected void Write(string path, string text) => Files.Write(Path.Combine(Folder, path), text);

    protected void WritePicture(string path, int width, int height) => new Texture(width, height).SavePng(Path.Combine(Folder, path));

    protected void WriteAtlas()
    {
        WritePicture("atlases/kit/page.png", 64, 64);
        Write("atlases/kit/page.json", """{ "pages": ["page.png"], "sprites": { "star": { "page": 0, "rect": [0, 0, 16, 8] } } }""");
    }

    /// <summary>Writes the template "Sample" and gives a copy of it, so every test covers the way that the game takes.</summary>
    protected SceneObject Make(string xml, SceneObject? parent = null)
    {
        Write("ui/Sample.xml", xml);
        return Assets.Require<SceneObject>("Sample").Copy(parent);
    }
}
