/*
 * Checks how a building changes materials, sorting order, colour and collider height through its
 * CityBuildingLogic and the MaskSprites beneath it. Materials and sprites load over time, so the
 * tests start a load, overtake it with another call and then look at the renderer and at the
 * callbacks noted in _done. Each test starts with a building that has one sprite in the day
 * material.
 */
namespace Client.Tests;

public class BuildingLookTests : ClientTest
{
    private const string Day = "map_building", Night = "city_building_night", Chosen = "city_building_selected";

    private readonly CityBuildingLogic _building;
    private readonly MaskSprite _sprite;
    private readonly List<string> _done = [];

    public BuildingLookTests()
    {
        Boot();
        _building = new SceneObject("model").Add<CityBuildingLogic>();
        _sprite = NewSprite("sprite");
    }

    [Fact]
    public void The_newest_material_wins_over_one_that_is_still_loading_and_the_order_returns()
    {
        var renderer = _building.FindBuildSprite()!;
        // The null entry checks that an empty slot among the parts is put up with.
        _building.EnableChangeColorParts = [null, renderer];
        _building.SetChildrenColor(Color.Red);
        _sprite.SetSpriteSortingOrder(20);
        _sprite.UpdatedMaterial(Night, () => _done.Add(Night));
        // Asked for while the night material is still loading; the later request has to win
        // whichever load ends first.
        _sprite.UpdatedMaterial(Day, () => _done.Add(Day));
        Clock.Run(0.5);
        Assert.Equal(Day, renderer.SharedMaterial.Name);

        _building.UpdatedMaterial(Chosen, () => _done.Add(Chosen), newOrder: 900);
        StepUntil(() => _done.Contains(Chosen));
        // The colour set before the change has to survive the new material.
        Assert.Equal((900, Color.Red), (renderer.SortingOrder, renderer.Properties.GetColor("_Color_1")));
        _building.UpdatedMaterial(Day);
        // Without a newOrder the sprite goes back to 20, the order set above, and not to 900.
        Assert.Equal(20, renderer.SortingOrder);
        // Night is missing: a request that was overtaken does not call back.
        Assert.Equal([Day, Chosen], _done);
    }

    [Fact]
    public void A_scaffold_follows_its_building_and_holds_nothing_up_once_it_is_destroyed()
    {
        var scaffold = NewSprite("scaffold");
        _building.SetMaskSprite(scaffold);
        _building.UpdatedMaterial(Night, () => _done.Add(Night));
        StepUntil(() => _done.Count > 0);
        Assert.Equal(Night, scaffold.Get<SpriteRenderer>()!.SharedMaterial.Name);

        scaffold.Object.Destroy();
        _building.UpdatedMaterial(Day, () => _done.Add(Day));

        // No frame has passed since the call, so the building did not wait for the destroyed
        // scaffold.
        Assert.Equal([Night, Day], _done);
        Assert.Equal([_sprite], _building.MaskSprites);
    }

    [Fact]
    public void Offsets_of_the_colliders_do_not_add_up_and_a_late_sprite_is_dropped()
    {
        var box = new SceneObject("box", _building.Object) { LocalPosition = Vector3.One };
        _building.Colliders = [box.Add<BoxCollider>()];
        _building.SetColliderYOffset(0.5f);
        _building.SetColliderYOffset(0.5f);
        // The offset counts from the original height: 1 + 0.5, not 1 + 0.5 + 0.5.
        Assert.Equal(1.5f, box.LocalPosition.Y);

        ClientUtils.LoadSprite(_sprite, "map_site[village]", () => _done.Add("late"));
        // Changes the wanted name while the village sprite is loading. The callback still runs,
        // unlike that of an overtaken material, but the sprite is not put in.
        _sprite.SetCurSpriteName("map_site[cave]");
        StepUntil(() => _done.Count > 0);
        Assert.Null(_building.FindBuildSprite()!.Sprite);
    }

    private MaskSprite NewSprite(string name)
    {
        var part = new SceneObject(name, _building.Object);
        part.Add<SpriteRenderer>().SharedMaterial = Assets.Require<Material>(Day);
        return part.Add<MaskSprite>();
    }
}
