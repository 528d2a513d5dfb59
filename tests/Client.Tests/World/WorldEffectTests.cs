/*
 * Shows and hides effects on a flag through BaseWorldEffectMediator and counts the flag's children
 * to see what has really been loaded. Loading takes frames, so the tests wait with Arrived before
 * they judge the result.
 */
namespace Client.Tests;

public sealed class WorldEffectTests : ClientTest
{
    private readonly BaseWorldEffectMediator _effects = new();
    private readonly LandObjDataBase _flag;

    public WorldEffectTests()
    {
        Boot();
        _flag = new GuildFlagLandObjData { gameobject = new SceneObject("Flag") { Position = new(7, 0, 9) } };
    }

    private static string Fire => RS.HeroPutItemEffectName;

    [Fact]
    public void An_effect_loads_once_sits_on_its_object_and_can_be_hidden_and_let_go()
    {
        _effects.SetEffectActive(_flag, Fire, true);
        // Asked for again before the first load is done; Arrived then insists on a single child.
        _effects.SetEffectActive(_flag, Fire, true);
        var effect = Arrived();
        Assert.Equal(_flag.gameobject!.Position, effect.Position);

        _effects.SetEffectActive(_flag, Fire, false);
        Assert.False(effect.ActiveInHierarchy);
        _effects.SetEffectActive(_flag, Fire, true, delPre: true);
        Step();
        Assert.Equal(0, _flag.gameobject.ChildCount);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_that_is_given_up_while_it_loads_never_appears(bool withItsMediator)
    {
        _effects.SetEffectActive(_flag, Fire, true);
        (withItsMediator ? _effects.Destroy : (Action)(() => _effects.DestroyEffect(Fire)))();
        var other = new BaseWorldEffectMediator();
        // A second mediator loads the same effect, and its arrival shows that the abandoned load
        // has had its time too.
        other.CreateEffect(_flag, Fire);

        Arrived();
        other.Destroy();
        Step();
        Assert.Equal(0, _flag.gameobject!.ChildCount);
    }

    private SceneObject Arrived()
    {
        StepUntil(() => _flag.gameobject!.ChildCount > 0);
        // Three more frames give a surplus copy the chance to appear before the count.
        Step(3);
        Assert.Equal(1, _flag.gameobject!.ChildCount);
        return _flag.gameobject.GetChild(0);
    }
}
