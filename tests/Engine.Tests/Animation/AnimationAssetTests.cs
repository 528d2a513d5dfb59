/*
 * Loads a template with clips, a timeline, a skeleton and particles from a temporary asset folder
 * and checks that two copies of it share no playing state. The constructor writes the files before
 * it mounts the folder, and the test starts the copies at different times so that any sharing
 * would show.
 */
using Engine.UI;

namespace Engine.Tests;

public class AnimationAssetTests : AnimationTest
{
    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory();

    public AnimationAssetTests()
    {
        Write("fx/flag.anim", "clip Wave\ncloth Image.Sprite 0: f[a], 0.25: f[b]\nclip Raise\ncloth anchored.y 0: 0, 1: 100");
        Write("skeletons/stick.json", """{ "size": [3, 4], "bones": [{ "name": "root" }], "animations": { "idle": { "length": 1 } } }""");
        Write("fx/banner.xml", """
            <rect>
              <Animator Clips="flag"/>
              <Timeline Clip="flag[Raise]"/>
              <Image name="cloth" x="7"/>
              <SkeletonGraphic name="bearer" Data="stick" StartingAnimation="idle"/>
              <ParticleEmitter name="dust" Bursts="0: 4" Life="5..6" Loop="false" ColorOverLife="0: #fff, 1: #ffffff00"/>
            </rect>
            """);
        Assets.Mount(_root.FullName);
    }

    public override void Dispose()
    {
        // The base class goes first, while the mounted folder still exists.
        base.Dispose();
        _root.Delete(recursive: true);
    }

    [Fact]
    public void EachCopyOfATemplatePlaysOnItsOwn()
    {
        // The first copy runs for 0.6 s and the second for 0.1 s. Wave changes its sprite at 0.25
        // s, so only the first has reached f[b].
        var first = Assets.Instantiate("banner");
        first.Get<Timeline>()!.Play();
        Run(0.5);
        var second = Assets.Instantiate("banner");
        Run(0.1);

        Assert.Same(Assets.Get<Sprite>("f[b]"), first.GetInChildren<Image>()!.Sprite);
        Assert.Same(Assets.Get<Sprite>("f[a]"), second.GetInChildren<Image>()!.Sprite);
        // Raise climbs 100 in 1 s, which makes 60 after 0.6 s; x stays 7 because the clip moves y
        // alone. The second copy stays at 0, as its timeline was not told to play.
        Assert.Equal(0, Vector2.Distance(new Vector2(7, 60), first.Find("cloth")!.Rect()!.AnchoredPosition), 1e-3);
        Assert.Equal(new Vector2(7, 0), second.Find("cloth")!.Rect()!.AnchoredPosition);
        // The burst of 4 comes at time 0 and lives at least 5 s.
        Assert.Equal(4, second.GetInChildren<ParticleEmitter>()!.Count);
        Assert.Equal("idle", second.GetInChildren<SkeletonGraphic>()!.Skeleton!.Current!.Name);
        Assert.NotSame(first.GetInChildren<SkeletonGraphic>()!.Skeleton, second.GetInChildren<SkeletonGraphic>()!.Skeleton);
    }

    private void Write(string path, string text)
    {
        var file = new FileInfo(Path.Combine(_root.FullName, path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
    }
}
