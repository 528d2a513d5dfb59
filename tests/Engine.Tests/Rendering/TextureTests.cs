/*
 * Follows textures from file or memory to the graphics card and back out again. Tests write small
 * pictures, show them on sprites, draw, and compare single pixels whose colours reveal flipping,
 * filtering, blending or a wrong row. Texture.Copy stands for what the card holds: it is null once
 * the picture has been dropped there, and its handle can be put to Device.Gl to see whether the
 * card still knows it. Files in temporary folders have to outlive the last draw that may read them
 * again, which is why they are deleted late.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public sealed class TextureTests : DrawingTest
{
    [Fact]
    public void AnAtlasSpriteIsDrawnUprightAndCanBeFlipped()
    {
        var page = new Texture(4, 4);
        page.SetPixel(2, 3, Color.Red);
        page.SetPixel(3, 3, Color.Green);
        page.SetPixel(2, 2, Color.Blue);
        var folder = Directory.CreateTempSubdirectory();
        page.SavePng(Path.Combine(folder.FullName, "a.0.png"));
        // The rect counts y from the top while SetPixel counts from the bottom, so [2, 0, 2, 2]
        // takes columns 2 and 3 of rows 3 and 2, the corner painted above.
        File.WriteAllText(
            Path.Combine(folder.FullName, "a.json"),
            """{ "pages": ["a.0.png"], "sprites": { "top_right": { "page": 0, "rect": [2, 0, 2, 2], "density": 2 } } }""");
        var sprite = SpriteAtlas.Load(folder.FullName).Find("top_right")!;
        // Without blending between texels, samples close to an edge still give pure colours.
        sprite.Texture.Filter = TextureFilter.Nearest;
        var renderer = new SceneObject("sprite") { Position = new Vector3(32, 32, 0), LocalScale = new Vector3(2000) }
            .Add(new SpriteRenderer { Sprite = sprite });

        var picture = Draw();
        AssertPixel("#f00", picture, 23, 41);
        AssertPixel("#0f0", picture, 41, 41);
        AssertPixel("#00f", picture, 23, 23);
        // Black at 21 beside blue at 23 puts the left edge between them, which fits a sprite 20
        // wide around x = 32.
        AssertPixel("#000", picture, 21, 23);

        renderer.FlipX = true;
        AssertPixel("#0f0", Draw(), 23, 41);
        folder.Delete(recursive: true);
    }

    [Fact]
    public void ADamagedFileOfAnAtlasCostsOnlyItsOwnSprites()
    {
        const string Index = """{ "pages": ["NAME.png"], "sprites": { "NAME": { "page": 0, "rect": [0, 0, 2, 2] } } }""";
        var folder = Directory.CreateTempSubdirectory();
        new Texture(4, 4).SavePng(Path.Combine(folder.FullName, "whole.png"));
        // The loop writes an index for both names, but only whole.png exists. The sprite of the
        // lost page is still found and its texture reads as transparent instead of failing.
        foreach (var name in (string[])["whole", "lost"])
            File.WriteAllText(Path.Combine(folder.FullName, $"{name}.json"), Index.Replace("NAME", name));
        // Twenty characters end inside the page name, so this index is broken JSON and must cost
        // one log entry, as the lost picture does.
        File.WriteAllText(Path.Combine(folder.FullName, "cut.json"), Index[..20]);

        var atlas = SpriteAtlas.Load(folder.FullName);
        Assert.Equal(4, atlas.Find("whole")!.Texture.Width);
        Assert.Equal(default, atlas.Find("lost")!.Texture.GetPixel(0, 0));
        Assert.Equal(2, Logged.Count(message => message.Contains("cut.json") || message.Contains("lost.png")));
        Logged.Clear();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void WhatIsReadAheadInVainIsLetGoAlthoughAnEarlierPictureIsReadAgain()
    {
        var folder = Directory.CreateTempSubdirectory();
        var path = Path.Combine(folder.FullName, "picture.png");
        new Texture(2, 2).SavePng(path);
        // Two separate PictureFile objects on one path, so each has its own read-ahead state.
        var (wanted, unwanted) = (new PictureFile(path) { MayBeHalved = true }, new PictureFile(path) { MayBeHalved = true });
        PictureFile.ReadsAhead = true;
        wanted.ReadAhead();
        unwanted.ReadAhead();
        Step(480);
        wanted.Take(halved: true).Dispose();
        // Reading again starts a new wait for the wanted picture. At DropUndrawn it has waited 240
        // frames and the unwanted one 720, so only the latter may go, although the wanted one was
        // asked for first.
        wanted.ReadAhead();
        // The switch is static and would otherwise stay on for later tests.
        PictureFile.ReadsAhead = false;

        Step(240);
        PictureFile.DropUndrawn();
        Assert.True(wanted.IsReadHalved);
        Assert.False(unwanted.IsReadHalved);
        wanted.Drop();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void APictureOutOfSightLeavesAFullCardAndComesBackFromItsFile()
    {
        var folder = Directory.CreateTempSubdirectory();
        // One byte is less than any picture needs, so the card counts as full from the first draw.
        Device.FileTextures.BudgetBytes = 1;
        var hidden = AddSprite("#fff", texture: Open("#ff000080"));
        var shown = AddSprite("#fff", new Rect(0, 0, 8, 8), texture: Open("#0f0"));
        Draw();
        hidden.Enabled = false;
        Draw();
        // Being over budget is not enough: a picture hidden for a single frame stays. After 200
        // more it goes, while the one still in view is kept in spite of the budget.
        Assert.NotNull(hidden.Sprite!.Texture.Copy);

        Step(200);
        Draw();
        Assert.Null(hidden.Sprite.Texture.Copy);
        Assert.NotNull(shown.Sprite!.Texture.Copy);

        hidden.Enabled = true;
        // Half transparent red over black gives 0x80, so the content has come back from the file,
        // which must exist until here.
        AssertPixel("#800000", Draw());
        folder.Delete(recursive: true);

        Texture Open(string colour)
        {
            var (picture, path) = (new Texture(2, 2), Path.Combine(folder.FullName, $"{colour}.png"));
            picture.Fill(Color.Parse(colour));
            picture.SavePng(path);
            return Texture.Open(path);
        }
    }

    [Fact]
    public void APictureSeenFromAfarTakesAQuarterOfItsMemoryUntilItComesNear()
    {
        const int MostFrames = 8;
        // The odd width has no exact half; the blue quarter from column 17 on shows whether
        // halving shifts the picture.
        var (picture, path) = (new Texture(33, 32), Path.GetTempFileName());
        picture.Fill(Color.Red);
        picture.SetPixels(17, 0, 16, 16, [.. Enumerable.Repeat<byte[]>([0, 0, 255, 255], 16 * 16).SelectMany(pixel => pixel)]);
        picture.SavePng(path);
        var texture = Texture.Open(path);
        (texture.Source!.MayBeHalved, texture.MipLevels) = (true, 2);
        var sprite = AddSprite("#fff", new Rect(0, 0, 16, 16), texture: texture);

        // At 16 pixels the sprite shows fewer than half of the 33 columns, so a copy halved in
        // both directions is enough.
        AssertCorners(16);
        Assert.True(texture.Copy!.IsHalved);

        sprite.Object.LocalScale *= new Vector3(2, 2, 1);
        // The whole picture may take some frames to arrive, so the test grants several before it
        // looks.
        for (var frame = 0; frame < MostFrames; frame++)
            Draw();
        AssertCorners(32);
        Assert.False(texture.Copy!.IsHalved);
        File.Delete(path);

        void AssertCorners(int size)
        {
            var drawn = Draw();
            // Samples lie two pixels either side of the middle, at 6 and 10 for size 16, where a
            // shifted border between red and blue would show first.
            AssertPixel("#f00", drawn, size / 2 - 2, size / 2 - 2);
            AssertPixel("#00f", drawn, size / 2 + 2, size / 2 - 2);
            AssertPixel("#f00", drawn, size / 2 + 2, size / 2 + 2);
        }
    }

    [Fact]
    public void TheColourOfTransparentPixelsDoesNotBleed()
    {
        var texture = new Texture(2, 1);
        texture.SetPixel(0, 0, new Color32(255, 0, 0, 0));
        texture.SetPixel(1, 0, Color.Green);
        AddSprite("#fff", texture: texture);

        // Filtering mixes the two texels about half and half, and 0x83 is 131 of 255. Averaging
        // colour and alpha separately would leave red at roughly 0.49 x 0.51, a quarter of full
        // strength; weighting colour by alpha leaves none.
        AssertPixel("#008300", Draw());
    }

    [Fact]
    public void AMaskIsUploadedOnceForAnyNumberOfWrites()
    {
        // Rows of seven one-byte pixels do not fill a multiple of four bytes, so an upload that
        // assumed padded rows would shift the later ones.
        var mask = new Texture(7, 7, TextureFormat.Alpha) { Filter = TextureFilter.Nearest };
        AddSprite("#ff0", new Rect(0, 0, 7, 7), texture: mask);
        Draw();
        var start = Device.Uploads;
        Draw();
        var usual = Device.Uploads - start;

        mask.SetPixel(1, 2, Color.White);
        mask.SetPixels(3, 4, 1, 2, [128, 255]);
        var picture = Draw();

        // Two frames cost the usual uploads, and both writes together add just one.
        Assert.Equal(usual * 2 + 1, Device.Uploads - start);
        AssertPixel("#ff0", picture, 1, 2);
        AssertPixel("#808000", picture, 3, 4);
        AssertPixel("#ff0", picture, 3, 5);
        AssertPixel("#000", picture, 2, 3);
    }

    [Fact]
    public void BytesThatAreNoWholePictureAreRefused()
    {
        var noise = new Texture(32, 32);
        new Random(1).NextBytes(noise.EditPixels());

        // JPEG loses detail, so only the width is compared; PNG must return every byte.
        Assert.Equal(32, Texture.Decode(noise.EncodeJpeg()).Width);
        Assert.Equal(noise.Pixels, Texture.Decode(noise.EncodePng()).Pixels);
        Assert.Throws<InvalidDataException>(() => Texture.Decode([]));
        Assert.Throws<InvalidDataException>(() => Texture.Decode("<html>"u8));
        // Noise hardly compresses, so 32 x 32 pixels of four bytes take far more than 1000 bytes,
        // and the cut leaves a valid beginning without all its pixels.
        Assert.Throws<InvalidDataException>(() => Texture.Decode(noise.EncodePng().AsSpan(0, 1000)));
    }

    [Fact]
    public void ACameraDrawsIntoATextureThatALaterOneShows()
    {
        var layer = Layers.Of("Model");
        Camera.LayerMask = ~(1 << layer);
        var target = RenderTexture.Rent(16, 16);
        // Order -1 makes this camera draw before the main one, which shows the result in the same
        // frame. The two masks keep the red sprite out of the main view except through the target.
        new SceneObject("second") { Position = Camera.Object.Position }.Add(new Camera
        {
            Orthographic = true, OrthographicSize = 32, Order = -1, LayerMask = 1 << layer,
            Background = Color.Clear, TargetTexture = target,
        });
        AddSprite("#ff000080", new Rect(0, 32, 64, 32)).Object.Layer = layer;
        AddSprite("#fff", texture: target);
        Camera.Background = Color.Blue;

        var picture = Draw();
        AssertPixel("#80007f", picture, 32, 50);
        AssertPixel("#00f", picture, 32, 10);
        // The texture keeps the sprite's own colour and alpha; the blend with blue happens only
        // when the main camera shows it.
        AssertPixel("#ff000080", target.Read(), 8, 12);
    }

    [Fact]
    public void ADisabledCameraTakesAPictureAtOnce()
    {
        Camera.Enabled = false;
        AddSprite("#0f0");

        AssertPixel("#0f0", Camera.TakePicture().Read());
        // The picture's target must not stay attached to the camera.
        Assert.Null(Camera.TargetTexture);
    }

    [Fact]
    public void PicturesTakenWhileTheWindowIsHiddenFreeTheTexturesThatAreGone()
    {
        var texture = new Texture(2, 2);
        var sprite = AddSprite("#fff", texture: texture);
        Camera.TakePicture();
        var handle = texture.Copy!.Texture;
        Assert.True(Device.Gl.IsTexture(handle));

        sprite.Object.DestroyNow();
        texture.DestroyNow();
        // No Draw happens in this test, so TakePicture itself has to release the card's copy.
        Camera.TakePicture();
        Assert.False(Device.Gl.IsTexture(handle));
    }

    [Fact]
    public void ATextureThatWasOnlyForgottenLeavesTheGraphicsCardToo()
    {
        var handle = UseAndForget();
        Assert.True(Device.Gl.IsTexture(handle));

        // The handle is a plain number and does not keep the texture alive. After the finalizers
        // have run, the copy is expected to be gone with the next Draw.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Draw();
        Assert.False(Device.Gl.IsTexture(handle));

        // Inlined, the local could stay reachable from the test's own frame and survive the
        // collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        uint UseAndForget()
        {
            var texture = new Texture(2, 2);
            Device.BindTexture(texture);
            return texture.Copy!.Texture;
        }
    }
}
