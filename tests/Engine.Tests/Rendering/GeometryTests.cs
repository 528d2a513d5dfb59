/*
 * Draws meshes, instances, lines, masks and image effects, and checks pixels whose colours follow
 * from the geometry. Most tests add objects to the scene, while DirectDraw submits shapes for a
 * single frame and Quad fills a DrawList by hand. Upload and draw counters of the device show how
 * much work a frame took.
 */
namespace Engine.Tests;

public sealed class GeometryTests : DrawingTest
{
    /// <summary>
    /// A negative width mirrors the cube and turns its winding round; the front must still be the
    /// side that shows.
    /// </summary>
    [Theory]
    [InlineData(20)]
    [InlineData(-20)]
    public void ACubeShowsItsLitFrontAndHidesWhatLiesBehind(float width)
    {
        Lighting.Ambient = new Color(0.25f, 0, 0);
        new SceneObject("sun").Add(new DirectionalLight { Color = Color.Green, Intensity = 0.5f });
        var cube = Primitives.CreateCube();
        (cube.Position, cube.LocalScale) = (new Vector3(32, 32, 5), new Vector3(width, 20, 4));
        var behind = AddSprite("#00f", z: 5);

        // Ambient red 0.25 plus the green light at 0.5, met head on, gives #408000. The front lies
        // at z = 3, before the sprite at 5.
        AssertPixel("#408000", Draw());

        // Zero switches the depth test off, so the sprite shows although it lies deeper.
        behind.Material.SetInt("_ZTest", 0);
        AssertPixel("#00f", Draw());
    }

    [Fact]
    public void AMeshIsUploadedOnlyWhereItHasChanged()
    {
        var mesh = Mesh.Combine([(Primitives.Quad, Square(8, 8)), (Primitives.Quad, Square(24, 8))]);
        new SceneObject("mesh").Add(new MeshRenderer { Mesh = mesh, SharedMaterial = Material.Default });
        AssertPixel("#fff", Draw(), 8, 8);
        var uploads = Device.Uploads;

        Draw();
        // A quad has six indices, so this drops the first square and keeps the second.
        mesh.SetTriangles(mesh.Triangles[6..].ToArray());
        var picture = Draw();

        AssertPixel("#000", picture, 8, 8);
        AssertPixel("#fff", picture, 24, 8);
        // The unchanged frame must upload nothing and the changed one once.
        Assert.Equal(uploads + 1, Device.Uploads);
    }

    [Fact]
    public void AMeshMadePartByPartHandsColoursAndSecondCoordinatesToTheShader()
    {
        var mesh = new Mesh();
        mesh.SetPositions([new(0, 0, 0), new(0, 200, 0), new(200, 0, 0)]);
        mesh.SetColors([Color.Black, Color.Black, Color.Black]);
        mesh.SetSecondUvs([Vector2.UnitY, Vector2.UnitY, Vector2.UnitY]);
        mesh.SetTriangles([0, 1, 2]);
        // The second coordinates give red 0 and green 1, black gives blue 0 and alpha 1: green
        // appears only if both streams arrive.
        var shader = new Shader("test", """
            VARYING vec4 shown;
            #ifdef VERTEX
            void main() { gl_Position = clipPosition(); shown = vec4(aUv2, aColor.b, aColor.a); }
            #else
            void main() { fragColor = shown; }
            #endif
            """);
        new SceneObject("mesh").Add(new MeshRenderer { Mesh = mesh, SharedMaterial = new Material(shader) });

        AssertPixel("#00ff00", Draw());
    }

    [Fact]
    public void InstancesAreOneDrawAndLastOneFrame()
    {
        // The square at 500 lies outside the picture and must not take the other two with it.
        DirectDraw.Instances(Primitives.Quad, [Square(8, 8), Square(500, 8), Square(40, 40)], Material.Default);
        DirectDraw.Mesh(Primitives.Quad, Square(8, 40), Material.Default);
        var picture = Draw();
        AssertPixel("#fff", picture, 8, 8);
        AssertPixel("#fff", picture, 40, 40);
        AssertPixel("#fff", picture, 8, 40);
        AssertPixel("#000", picture, 40, 8);
        // One call for the three instances and one for the single mesh.
        Assert.Equal(2, Device.DrawCalls);

        Step();
        AssertPixel("#000", Draw(), 8, 8);
    }

    [Fact]
    public void ALineKeepsItsWidthRoundACornerAndFadesAlongItsLength()
    {
        new SceneObject("line").Add(new LineRenderer { Width = 8, StartColor = Color.Red, EndColor = Color.Blue })
            .SetPoints(new(0, 10, 0), new(50, 10, 0), new(50, 10, 0), new(50, 60, 0));

        var picture = Draw();
        // Half the width is 4, so the line covers y from 6 to 14: row 13 is lit and row 14 is not.
        // The corner comes after 50 of 100 units, hence the even mix of red and blue.
        AssertPixel("#f00", picture, 0, 13);
        AssertPixel("#000", picture, 0, 14);
        AssertPixel("#800080", picture, 53, 6);
        AssertPixel("#00f", picture, 46, 59);
    }

    [Fact]
    public void ClipsAndNestedMasksCutWhatIsDrawn()
    {
        var all = new Rect(0, 0, Size, Size);
        var leftHalf = new Texture(2, 1, TextureFormat.Alpha) { Filter = TextureFilter.Nearest };
        leftHalf.SetPixel(0, 0, Color.White);
        var lowerHalf = new Rect(0, 0, Size, Size / 2);
        new SceneObject("canvas").Add(new Submitter(list =>
        {
            // Raises the stencil to 1 in the left half without painting it; the next push raises
            // it to 2 in the lower left quarter and paints that blue.
            Quad(list, new DrawState(leftHalf) { Stencil = StencilState.Push(0, showPicture: false) }, all, Color.White);
            Quad(list, new DrawState(null) { Stencil = StencilState.Push(1) }, lowerHalf, Color.Blue);
            Quad(list, new DrawState(null) { Stencil = StencilState.Inside(2), Clip = new Rect(10, 10, 50, 50) }, all, Color.Red);
            // Takes the lower part back to 1, so the green that follows reaches the whole left
            // half.
            Quad(list, new DrawState(null) { Stencil = StencilState.Pop(1) }, lowerHalf, Color.White);
            Quad(list, new DrawState(null) { Stencil = StencilState.Inside(1), Blend = BlendMode.Additive }, all, Color.Green);
        }));

        // The second frame is the one checked, so that stencil values left by the first would
        // show.
        Draw();
        var picture = Draw();
        // Red plus green inside the clip, blue plus green just left of it, green alone above the
        // inner mask.
        AssertPixel("#ff0", picture, 10, 10);
        AssertPixel("#0ff", picture, 9, 10);
        AssertPixel("#0f0", picture, 10, 40);
        AssertPixel("#000", picture, 40, 10);
    }

    [Fact]
    public void ImageEffectsRedrawThePictureOneAfterTheOther()
    {
        AddSprite("#f00", new Rect(0, 0, Size, Size / 2));
        // Each pass moves red to green and green to blue, so only two passes turn red into blue.
        var rotate = Painting("texture(_MainTex, uv).brga", "uniform sampler2D _MainTex;");
        Camera.Object.Add(new ImageEffect { Material = rotate });
        Camera.Object.Add(new ImageEffect { Material = rotate });

        var picture = Draw();
        AssertPixel("#00f", picture, 5, 5);
        AssertPixel("#000", picture, 5, 60);
    }

    [Fact]
    public void AnEffectFindsTheWorldPointFromDepthAndRay()
    {
        (Camera.Orthographic, Camera.FieldOfView, Camera.DepthTexture) = (false, 90, true);
        var wall = new SceneObject("wall") { Position = new Vector3(32, 32, 22), LocalScale = new Vector3(200) };
        wall.Add<MeshRenderer>().Mesh = Primitives.Quad;
        // The normal holds the ray to the far plane; eye depth over the far distance shortens it
        // to the point that was hit.
        Camera.Object.Add<ImageEffect>().Material = Painting(
            "vec4((_CameraPosition + normal * eyeDepth(texture(_CameraDepthTexture, uv).r) / _CameraClip.y) / 255.0, 1.0)",
            "uniform sampler2D _CameraDepthTexture;");

        // The wall is 32 away, and at 90 degrees half the view is 32 there, so a pixel is a unit.
        // The point (48, 16, 22) reads 30, 10, 16 in hex.
        AssertPixel("#301016", Draw(), 48, 16);
    }

    private static Matrix4x4 Square(float x, float y) => Matrix4x4.CreateScale(8) * Matrix4x4.CreateTranslation(x, y, 0);

    private static void Quad(DrawList list, DrawState state, Rect area, Color color)
    {
        // The texture coordinates serve as positions, since they run from 0 to 1 and the area can
        // then be scaled and moved from its lower corner.
        var vertices = Primitives.Quad.Vertices.ToArray().Select(corner => new Vertex(new Vector3(corner.Uv, 0), color, corner.Uv));
        var placement = Matrix4x4.CreateScale(new Vector3(area.Size, 1)) * Matrix4x4.CreateTranslation(new Vector3(area.Min, 0));
        list.AddTriangles(state, [.. vertices], Primitives.Quad.Triangles, placement);
    }
}
