/*
 * Checks how content is requested, shared, released and found, using files that each test writes
 * into its own mounted folder. A request is usually answered in a later frame, so the tests call
 * Step between loading and looking at the result. Get and Instantiate give their result directly.
 * Whether a texture is destroyed, or a file read again, depends on the handles held and on earlier
 * requests of the same test, so the order of calls matters.
 */
namespace Engine.Tests;

public sealed class AssetsTests : ContentTest
{
    [Fact]
    public void Requests_share_one_load_and_are_answered_once_in_order()
    {
        WritePicture("textures/sky.png", 4, 2);
        var answers = new List<string>();
        var first = Assets.Load<Texture>("sky", _ =>
        {
            answers.Add("first");
            // Asking again from within an answer joins the end of the queue, so this one comes
            // after the second request and not in the middle of the first.
            Assets.Load<Texture>("sky", _ => answers.Add("nested"));
        });
        // Released before any frame has run, this request must never be answered, while the load
        // goes on for the others.
        Assets.Load<Texture>("sky", _ => answers.Add("cancelled")).Release();
        var second = Assets.Load<Texture>("sky", _ => answers.Add("second"));
        Assert.Empty(answers);

        Step(3);
        // The texture is loaded by now, so the answer comes within the call and no further step is
        // needed.
        Assets.Load<Texture>("sky", _ => answers.Add("at once"));

        Assert.Equal(["first", "second", "nested", "at once"], answers);
        Assert.Same(first.Result, second.Result);
        Assert.Equal(4, first.Result!.Width);
    }

    [Fact]
    public void A_texture_goes_with_its_last_handle_unless_it_was_taken_for_good()
    {
        WritePicture("textures/sky.png", 4, 2);
        var (first, second) = (Assets.Load<Texture>("sky"), Assets.Load<Texture>("sky"));
        Step();
        var texture = first.Result!;

        first.Release();
        // Releasing a handle twice counts once. If it counted twice, the texture would be
        // destroyed while the second handle still holds it.
        first.Release();
        Assert.False(texture.IsDestroyed);
        second.Release();
        Assert.True(texture.IsDestroyed);

        // Get returns no handle that could be released, so it keeps the texture for good. The
        // later load and release must then leave it alone.
        var sprite = Assets.Get<Sprite>("sky")!;
        Assets.Load<Texture>("sky").Release();
        Assert.False(sprite.Texture.IsDestroyed);
    }

    [Fact]
    public void A_failure_is_reported_and_forgotten()
    {
        Write("textures/sky.png", "no picture");
        var failed = Assets.Load<Texture>("sky");
        Step();
        Assert.True(failed is { IsDone: true, Result: null, Error: InvalidDataException });

        // With a proper picture in place, the same name has to be read again instead of repeating
        // the earlier error.
        WritePicture("textures/sky.png", 4, 2);
        var again = Assets.Load<Texture>("sky");
        Step();
        Assert.NotNull(again.Result);
    }

    [Fact]
    public void What_nobody_has_made_arrives_as_a_marked_stand_in()
    {
        WriteAtlas();

        var missing = Assets.Instantiate("Nowhere");
        // The atlas has only a star. The missing tile still arrives under the name asked for and
        // is listed, while the star and the missing object are not.
        var tile = Assets.Get<Sprite>("kit[moon]");

        Assert.Equal(("Nowhere", true), (missing.Name, missing.IsMissingAsset));
        Assert.Equal("kit[moon]", tile!.Name);
        Assert.Equal("star", Assets.Get<Sprite>("kit[star]")!.Name);
        Assert.Equal(["kit[moon]"], Assets.MissingSprites);
    }

    [Fact]
    public void A_later_mount_hides_files_and_no_name_leads_out_of_the_mounts()
    {
        Write("data/notes.txt", "shipped");
        Write("secret.txt", "secret");
        Write("update/data/notes.txt", "updated");
        Assets.Mount(Path.Combine(Folder, "update"));
        Assert.Equal("updated", Assets.Get<TextAsset>("notes")!.Text);

        // The base class has mounted Folder itself, where secret.txt could be found properly. With
        // only the subfolder mounted, the file exists but lies outside, so null means that the way
        // out was refused.
        Assets.UnmountAll();
        Assets.Mount(Path.Combine(Folder, "update"));
        Assert.Null(Assets.Get<TextAsset>("../secret.txt"));
        Assert.Null(Assets.Get<TextAsset>(Path.Combine(Folder, "secret.txt")));
    }
}
