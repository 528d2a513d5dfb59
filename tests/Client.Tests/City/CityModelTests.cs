/*
 * Compares the picture of a building with its colliders, for the civilisations and ages given as
 * cases. Each model is instantiated from its table row, and 1,600 points of its sprite are tested
 * twice: whether the texel is opaque, and whether a ray through the same point hits a collider.
 * The two shares taken from these counts tell whether taps land where the player sees the
 * building.
 */
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

/// <summary>The models that the build makes from the table.</summary>
public class CityModelTests : PlayerTest
{
    [Theory]
    [InlineData(101, 1)]
    [InlineData(101, 5)]
    [InlineData(201, 3)]
    [InlineData(301, 4)]
    public void What_is_drawn_is_what_is_hit(int civilisation, int age)
    {
        var rows = Data.All<CityModelDataDefine>()
            .Where(row => row.civType == civilisation && row.age == age && row.type != (int)NewRoad);
        Assert.All(rows, row =>
        {
            var model = Assets.Instantiate(row.modelId);
            model.LocalAngles = new Vector3(0, -45, 0);
            // The counts are floats so that the shares below are not cut off by whole-number
            // division.
            var (logic, solid, hit, both) = (model.Get<CityBuildingLogic>()!, 0f, 0f, 0f);
            var picture = logic.FindBuildSprite()!;
            var sprite = picture.Sprite!;
            for (var sample = 0; sample < 40 * 40; sample++)
            {
                // Samples lie in the middle of a 40 by 40 raster: the first is at 0.5 / 40 =
                // 0.0125 of the width and height, so none falls on the sprite's border. The same
                // share picks the texel and the point in space, which keeps both tests on one
                // spot.
                var share = (new Vector2(sample % 40, sample / 40) + new Vector2(0.5f)) / 40;
                var texel = (sprite.UvMin + ((sprite.UvMax - sprite.UvMin) * share))
                    * new Vector2(sprite.Texture.Width, sprite.Texture.Height);
                var point = picture.Object.TransformPoint(new Vector3(sprite.LocalMin + ((sprite.LocalMax - sprite.LocalMin) * share), 0));
                var ray = new Ray(point - (picture.Object.Forward * 10), picture.Object.Forward);
                var isSolid = ((Color)sprite.Texture.GetPixel((int)texel.X, (int)texel.Y)).A > 0.9f;
                var isHit = logic.Colliders.Any(box => box.IsHitBy(ray, out _));
                (solid, hit, both) = (solid + (isSolid ? 1 : 0), hit + (isHit ? 1 : 0), both + (isSolid && isHit ? 1 : 0));
            }

            Assert.True(both / solid > 0.85f, $"{row.modelId}: {both / solid:P0} of the picture takes a tap");
            // The opposite error, a collider much larger than its picture, is bounded more
            // loosely, and types numbered above Road are exempt.
            Assert.True(both / hit > 0.55f || row.type > (int)Road, $"{row.modelId}: only {both / hit:P0} of what takes a tap is picture");
        });
    }
}
