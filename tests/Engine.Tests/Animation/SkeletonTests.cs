/*
 * Builds skeletons from one small description and checks which sprites their slots show, where
 * bones and quads stand and how a scene object follows a bone. The numbers rest on the arm at (0,
 * 50) with scale 2 and the hand 100 further along it, which puts the hand at (200, 50). Shown
 * turns the visible slots into sprite names, and every sprite is made 10 by 20 by Parse, so
 * changing either the description or that size changes the expected positions.
 */
namespace Engine.Tests;

public class SkeletonTests : AnimationTest
{
    private const string Json = """
        {
          "size": [200, 100],
          "bones": [
            { "name": "arm", "y": 50, "scaleX": 2, "scaleY": 2 },
            { "name": "hand", "parent": "arm", "x": 100 }
          ],
          "slots": [{ "name": "sleeve", "bone": "arm", "attachment": "cloth" }, { "name": "held", "bone": "hand", "attachment": "sword" }],
          "skins": {
            "gold": { "sword": { "sprite": "gold" } },
            "default": { "cloth": { "sprite": "cloth" }, "sword": { "sprite": "iron", "x": 5 } }
          },
          "animations": {
            "raise": { "bones": { "arm": { "rotation": "0: 0, 1: 90" } }, "slots": { "held": { "attachment": "0: sword, 0.5: none" } } },
            "idle": { "length": 0.5 }
          }
        }
        """;

    private readonly SkeletonData _data = Parse(Json);

    /// <summary>
    /// The gold skin has only a sword, so the cloth comes from the default skin in every case, just
    /// as the sword does without a skin or with an unknown one.
    /// </summary>
    [Theory]
    [InlineData(null, "iron")]
    [InlineData("unknown", "iron")]
    [InlineData("gold", "gold")]
    public void ASkinFallsBackOnTheDefault(string? skin, string weapon) =>
        Assert.Equal(["cloth", weapon], Shown(new Skeleton(_data, skin)));

    [Fact]
    public void AnAttachmentStandsByItsPivotOnItsBone()
    {
        Assert.True(new Skeleton(_data).TryGetQuad(1, out var quad));
        // The offset of 5 is doubled by the arm, so the sprite's middle stands at (210, 50). Its
        // 10 by 20 become 20 by 40, which gives the corners (200, 30) and (220, 70).
        Assert.Equal(new Vector2(200, 30), Vector2.Transform(Vector2.Zero, quad.Placement));
        Assert.Equal(new Vector2(220, 70), Vector2.Transform(Vector2.One, quad.Placement));
    }

    [Fact]
    public void ACompletionMayStartTheNextAnimationWhichBeginsFromRest()
    {
        var skeleton = new Skeleton(_data);
        var loops = 0;
        skeleton.Play("raise", loop: false, () => skeleton.Play("idle", loop: true, () => loops++));
        // At 0.75 the slot of the hand has been empty since 0.5, so only the cloth shows.
        skeleton.Advance(0.75f);
        Assert.Equal(["cloth"], Shown(skeleton));

        // The first quarter second ends raise and starts idle from the completion callback. The
        // other four make one second, which is two loops of 0.5. Idle moves nothing, so the arm
        // and the sword must have gone back to rest.
        for (var i = 0; i < 5; i++)
            skeleton.Advance(0.25f);
        Assert.Equal(("idle", 2), (skeleton.Current!.Name, loops));
        Assert.Equal(new Vector2(200, 50), skeleton.BoneMatrix(1).Translation);
        Assert.Equal(["cloth", "iron"], Shown(skeleton));
    }

    [Fact]
    public void AFollowerStandsOnItsBoneAndFreezesWithIt()
    {
        var renderer = new SceneObject("hero").Add(new SkeletonRenderer { Data = _data });
        renderer.Skeleton!.Play("raise", loop: false);
        renderer.Object.LocalPosition = new Vector3(10, 0, 0);
        // An object stands between the effect and the renderer, so the follower has to search
        // further up than its direct parent.
        var effect = new SceneObject("effect", new SceneObject("effects", renderer.Object));
        effect.Add(new BoneFollower { BoneName = "hand", FollowScale = true });
        Run(0.5);
        // Halfway through, the arm stands at 45 degrees and must stay there for the frozen second.
        renderer.Freeze = true;
        Run(1);
        Assert.Equal(45, effect.Angles.Z, 0.01);

        renderer.Freeze = false;
        Run(1);
        // At 90 degrees the hand is 200 above the arm, at (0, 250). A hundred units of the
        // skeleton make one in the scene, hence 2.5, and the renderer's own position adds 10.
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 2.5f, 0), effect.Position), 1e-4);
        Assert.Equal(2, effect.LocalScale.X, 1e-4);
    }

    /// <summary>
    /// The first text must occur in Json exactly, spaces included; otherwise nothing is replaced,
    /// the description stays valid and no exception comes.
    /// </summary>
    [Theory]
    [InlineData("\"parent\": \"arm\"", "\"parent\": \"hand\"", "after its parent")]
    [InlineData("\"bone\": \"hand\"", "\"bone\": \"foot\"", "no bone 'foot'")]
    [InlineData("\"rotation\"", "\"rotate\"", "rotate")]
    public void MistakesAreNamed(string right, string wrong, string expected) =>
        Assert.Contains(expected, Assert.Throws<FormatException>(() => Parse(Json.Replace(right, wrong))).Message);

    private static SkeletonData Parse(string json) =>
        SkeletonData.Parse("test", json, name => new Sprite(new Texture(10, 20)) { Name = name });

    /// <summary>
    /// Slots are taken in their order, and those without a quad become null and are dropped by
    /// OfType.
    /// </summary>
    private static string[] Shown(Skeleton skeleton) =>
    [
        .. Enumerable.Range(0, skeleton.SlotCount)
            .Select(slot => skeleton.TryGetQuad(slot, out var quad) ? quad.Sprite.Name : null)
            .OfType<string>(),
    ];
}
