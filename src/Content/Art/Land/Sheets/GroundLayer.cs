/*
 * Renders a stretch of land and its fog through the game's shaders, from textures and materials
 * that must already be in the workspace's output. Draw paints each tile once for every province
 * that reaches into it, and each layer is weighted by its share of the frontier. Survey runs the
 * same drawing with province numbers in place of colours, so scenery placed by its answers follows
 * the frontiers that are seen. DrawFog is a separate pass, meant to go over whatever is already on
 * the canvas.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Content;

/// <summary>Draws a stretch's ground and fog with the game's shaders and materials, on a canvas that is measured in world units.</summary>
internal sealed class GroundLayer(Workspace workspace, Stretch stretch)
{
    private const float FogTile = 18;

    /// <summary>
    /// "within" is the place in tiles, from -0.5 to 0.5 around the middle. With a label, the shader
    /// returns that number in red wherever the share is at least one half, unblended, since mixed
    /// numbers would name a wrong province. Without a label, a share of 0 leaves early as
    /// transparent. Otherwise the colour is multiplied by its share, so that layers blend.
    /// </summary>
    private const string LandMain = """
        uniform vec2 middle; uniform float turn; uniform float pixel; uniform vec4 corners; uniform float label;
        vec4 main(vec2 at)
        {
            vec3 near = nearPatches(at);
            vec3 far = farPatches(at);
            vec2 within = (at - middle) / 180.0;
            vec3 grass = grassAt(at, pixel);
            float grain = (grass.r + grass.g) / (_Average.r + _Average.g) - 1.0;
            float share = frontier(corners, within + 0.5, near, far, grain);
            if (label > 0.0 || share == 0.0)
                return vec4(label / 255.0, 0.0, 0.0, 1.0) * step(0.5, share);
            vec3 tile = readTile(mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * within * (255.0 / 256.0) + 0.5).rgb;
            tile.r = shoreOf(tile.r);
            return vec4(saturate(tileGround(openGround(grass / _Average.rgb, grain, at, near, far), tile, at, near, grain, pixel, 0.0)), 1.0) * share;
        }
        """;

    /// <summary>
    /// Lays the fog over its own shadow: where the fog's alpha is 0.75, only a quarter of the
    /// shadow comes through.
    /// </summary>
    private const string FogMain = """
        uniform float pixel;
        vec4 main(vec2 at) { vec4 fog = fogAt(at, 0.0, pixel); return fog + shadowAt(at, 0.0, pixel) * (1.0 - fog.a); }
        """;

    /// <summary>
    /// Compiled once and shared by all drawing, including views drawn in parallel, so whatever
    /// changes from tile to tile belongs in the uniforms, which Draw makes afresh.
    /// </summary>
    private readonly SKRuntimeEffect _land = SharedShader.Compile(workspace, "land", ["Ground", "Patches", "Water", "Tile"], LandMain);

    /// <summary>Tells the province at any place, with the ragged frontiers that the shader draws.</summary>
    public Func<Vector2, string> Survey()
    {
        // One pixel for a unit and no flip, so a place's coordinates are its pixel's column and
        // row.
        var labels = Pictures.Draw(stretch.Size.X, stretch.Size.Y, 1, canvas => Draw(canvas, 1, labelled: true));
        // Undoes the 1 that Draw adds: red 3 is the province at index 2. Red 0 means that nothing
        // was drawn, so only places on the stretch's tiles may be asked for. One byte leaves room
        // for 255 provinces.
        return place => stretch.Provinces[labels.GetPixel((int)place.X, (int)place.Y).Red - 1].Name;
    }

    public void Draw(SKCanvas canvas, float pixelsPerUnit, bool labelled = false)
    {
        foreach (var tile in stretch.Tiles)
        {
            var area = SKRect.Create(tile.Column * TileShape.Side, tile.Row * TileShape.Side, TileShape.Side, TileShape.Side);
            // Skips tiles outside the canvas before any file is read for them.
            if (canvas.QuickReject(area))
                continue;
            foreach (var (province, corners) in stretch.LayersOf(tile))
            {
                // The material's values come first, and those that depend on the tile, the scale
                // and the label are set on top.
                var uniforms = UniformsOf(stretch.Provinces[province].Name);
                uniforms["middle"] = new[] { tile.Middle.X, tile.Middle.Y };
                uniforms["turn"] = float.DegreesToRadians(tile.Turn);
                // The size of a pixel in world units, such as 0.125 at 8 pixels for a unit.
                uniforms["pixel"] = 1 / pixelsPerUnit;
                uniforms["corners"] = corners;
                // Moved up by one, because the shader takes 0 to mean an ordinary drawing.
                uniforms["label"] = labelled ? province + 1f : 0;
                using var shape = SKBitmap.Decode(Path.Combine(workspace.Output, "textures", $"{tile.Shape.TextureName}.png"));
                using var shader = _land.ToShader(uniforms, new SKRuntimeEffectChildren(_land)
                {
                    ["_Ground"] = SharedShader.Texture(workspace, $"ground_{stretch.Provinces[province].Ground}", 19 * pixelsPerUnit),
                    ["_Patches"] = SharedShader.Texture(workspace, "ground_patches"),
                    ["_Water"] = SharedShader.Texture(workspace, "ground_water", 17 * pixelsPerUnit),
                    ["_Tile"] = SharedShader.Upright(shape, SKShaderTileMode.Clamp),
                });
                using var paint = new SKPaint { Shader = shader };
                canvas.DrawRect(area, paint);
            }
        }
    }

    public void DrawFog(SKCanvas canvas, float pixelsPerUnit, Func<Vector2, bool> isExplored)
    {
        // Two cells for each fog tile both ways: a side of 180 units has 10 fog tiles and 20
        // cells.
        var (columns, rows) = ((int)(stretch.Size.X / FogTile) * 2, (int)(stretch.Size.Y / FogTile) * 2);
        // Whole division gives both cells of a pair the same tile centre: x 0 and 1 both ask about
        // 9 units. Rows count down from the highest y, so with 20 rows y 0 asks about 171. An
        // explored tile gives zero, any other 0.5.
        using var mask = Raster.Of(columns, rows, (x, y) =>
            isExplored(new Vector2(x / 2 + 0.5f, (rows - 1 - y) / 2 + 0.5f) * FogTile) ? Vector4.Zero : new(0.5f));
        using var effect = SharedShader.Compile(workspace, "fog", ["Billows", "Mask"], FogMain);
        using var shader = effect.ToShader(new(effect) { ["pixel"] = 1 / pixelsPerUnit }, new(effect)
        {
            ["_Billows"] = SharedShader.Texture(workspace, "fog_billows"),
            ["_Mask"] = SharedShader.Upright(mask, SKShaderTileMode.Clamp)
                .WithLocalMatrix(SKMatrix.CreateScale(stretch.Size.X, stretch.Size.Y)),
        });
        using var paint = new SKPaint { Shader = shader };
        // Fills the whole canvas, also beyond the stretch, where the clamped mask repeats its
        // edge.
        canvas.DrawPaint(paint);
    }

    private SKRuntimeEffectUniforms UniformsOf(string province)
    {
        var uniforms = new SKRuntimeEffectUniforms(_land);
        // Reads the exported material again for every layer. Each colour or number goes to the
        // uniform of the same name, so the names in the file and in the shader must agree.
        var material = XElement.Parse(
            File.ReadAllText(Path.Combine(workspace.Output, "materials", $"land_{province}_tile.material")));
        foreach (var colour in material.Elements("color"))
            uniforms[(string)colour.Attribute("name")!] = Colours.Parse((string)colour.Attribute("value")!);
        // The cast from an attribute reads the number the same way whatever the machine's culture.
        foreach (var number in material.Elements("number"))
            uniforms[(string)number.Attribute("name")!] = (float)number.Attribute("value")!;
        return uniforms;
    }
}
