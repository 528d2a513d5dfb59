namespace Engine.Tests;

public sealed class MaterialTests : DrawingTest
{
    [Fact]
    public void ABlockBeatsTheMaterialWhichBeatsTheGlobalValueWhichBeatsTheDeclaration()
    {
        var sprite = AddSprite("#fff");
        var material = sprite.SharedMaterial = Painting("_Paint", "uniform vec4 _Paint = vec4(1.0, 1.0, 0.0, 1.0);");
        AssertPixel("#ff0", Draw());

        ShaderGlobals.Values.SetColor("_Paint", Color.Red);
        AssertPixel("#f00", Draw());

        material.SetColor("_Paint", Color.Green);
        AssertPixel("#0f0", Draw());

        var block = new PropertyBlock();
        block.SetColor("_Paint", Color.Blue);
        sprite.Properties.CopyFrom(block);
        block.Clear();
        AssertPixel("#00f", Draw());

        sprite.Properties.CopyFrom(null);
        AssertPixel("#0f0", Draw());
    }

    [Fact]
    public void AValueOfOneDrawDoesNotLeakIntoTheNext()
    {
        var material = Painting(
            "vec4(_Red[1], _Rest[1].y, float(_Blue), 1.0)",
            "uniform float _Red[2]; uniform vec4 _Rest[2]; uniform int _Blue;");
        var first = AddSprite("#fff", new Rect(0, 0, 8, 8));
        first.SharedMaterial = AddSprite("#fff", new Rect(8, 0, 8, 8)).SharedMaterial = material;
        first.Properties.SetFloats("_Red", [0, 1]);
        first.Properties.SetVectors("_Rest", [default, Vector4.UnitY]);
        first.Properties.SetInt("_Blue", 1);

        var picture = Draw();
        AssertPixel("#fff", picture, 4, 4);
        AssertPixel("#000", picture, 12, 4);
    }

    [Fact]
    public void KeywordsOfTheMaterialAndGlobalOnesChooseTheVariant()
    {
        var sprite = AddSprite("#f00");
        sprite.Material.SetKeyword("GREY", true);
        AssertPixel("#4c4c4c", Draw());
        Assert.False(Material.Default.IsKeywordEnabled("GREY"));

        sprite.Material.SetKeyword("GREY", false);
        AssertPixel("#f00", Draw());

        ShaderGlobals.SetKeyword("GREY", true);
        AssertPixel("#4c4c4c", Draw());
    }

    [Theory]
    [InlineData(BlendMode.Alpha, "#c04040")]
    [InlineData(BlendMode.Additive, "#ff8080")]
    [InlineData(BlendMode.Multiply, "#804040")]
    [InlineData(BlendMode.Screen, "#c08080")]
    [InlineData(BlendMode.Opaque, "#800000")]
    public void HalfTransparentRedBlendsWithGrey(BlendMode mode, string expected)
    {
        Camera.Background = Color.Gray;
        AddSprite("#ff000080").Material.Blend = mode;

        AssertPixel(expected, Draw());
    }

    [Fact]
    public void AFaultyShaderIsReportedOnceAndDrawsNothing()
    {
        AddSprite("#fff").SharedMaterial = Painting("nonsense");
        Draw();

        AssertPixel("#000", Draw());
        Assert.Contains("nonsense", Assert.Single(Logged));
        Logged.Clear();
    }

    [Fact]
    public void AFileGivesShaderSettingsAndValues()
    {
        var material = Load("""
            <material shader="own" blend="Opaque" depthTest="Off" keywords="A B">
              <color name="_Color" value="#ff0000"/>
              <texture name="_MainTex" value="white" scale="2 3" offset="0.5 0"/>
            </material>
            """);

        Assert.Equal((Material.OpaqueQueue, true, 0), (material.Queue, material.DepthWrite, material.GetInt("_ZTest")));
        Assert.Equal((Color.Red, Texture.White, -1.5f), (material.Color, material.MainTexture, material.GetFloat("_Speed")));
        Assert.Equal(new Vector4(2, 3, 0.5f, 0), material.GetVector("_MainTex_ST"));
        Assert.True(material.IsKeywordEnabled("B"));
        Assert.False(material.HasProperty("_Old"));
    }

    [Theory]
    [InlineData("<material shader='none'/>", "(1): there is no shader")]
    [InlineData("<material\nblend='Sometimes'/>", "(2): ")]
    [InlineData("<material>\n\n<number name='_Typo' value='1'/></material>", "(3): the shader \"sprite\" has no value \"_Typo\"")]
    [InlineData("<material>\n<texture name='_MainTex' value='gone'/></material>", "(2): there is no texture")]
    [InlineData("<material\nkeywords='TYPO'/>", "(2): the shader \"sprite\" has no keyword TYPO")]
    [InlineData("<material>\n<color", "(2): ")]
    public void FaultsNameFileAndLine(string text, string expected) =>
        Assert.Contains("test.material" + expected, Assert.Throws<InvalidDataException>(() => Load(text)).Message);

    private static Material Load(string text)
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var path = Path.Combine(folder.FullName, "test.material");
            File.WriteAllText(path, text);
            File.WriteAllText(
                Path.Combine(folder.FullName, "own.glsl"),
                """
                uniform vec4 _Color; uniform sampler2D _MainTex; uniform float _Speed = -1.5; // uniform float _Old;
                #if defined(A) || defined(B)
                #endif
                """);
            return MaterialFile.Load(path, name => name == "white" ? Texture.White : null);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
