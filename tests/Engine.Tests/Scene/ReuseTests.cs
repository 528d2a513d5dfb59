/*
 * Each test brings an object into use, with timers, presses, focus, tweens or callbacks running,
 * then parks, moves, copies or destroys it and checks what is left. Park followed by Unpark stands
 * for one trip through a pool, after which the object must behave like a fresh one. Time is moved
 * on by hand, far enough that a leftover would have shown itself. Where no time passes before the
 * assertion, the effect must be immediate.
 */
using System.Collections;
using Engine.UI;

namespace Engine.Tests;

/// <summary>What an object must leave behind, and what it must take along, when it is parked, moved or copied while in use.</summary>
public sealed class ReuseTests : UITest
{
    [Fact]
    public void What_is_started_for_a_parked_object_does_not_reach_its_next_use()
    {
        var effect = new SceneObject("effect");
        effect.Park(null);
        // Both the delay and the handle are made while the object is parked, so they belong to no
        // use. The run of 0.2 seconds passes the 0.1 without destroying it.
        effect.DestroyAfter(0.1);
        var late = new Handle(effect);
        effect.Unpark();
        Clock.Run(0.2);

        Assert.True(effect.Exists());
        Assert.True(late.IsMissing);
    }

    [Fact]
    public void A_timeline_ends_in_the_pool()
    {
        var heard = new List<string>();
        var timeline = new SceneObject("scene").Add(new Timeline { Clip = ClipSet.Parse("clip Intro\nevent 0.5 Boom").Clips[0] });
        timeline.Signalled += heard.Add;
        timeline.Play();
        // Two frames start the clip but do not reach its event at 0.5. The full second after the
        // pool would, if the clip were still playing.
        Step(2);
        timeline.Object.Park(null);
        timeline.Object.Unpark();
        Clock.Run(1);

        Assert.Empty(heard);
    }

    [Fact]
    public void A_skeleton_does_not_call_back_its_last_user()
    {
        var data = SkeletonData.Parse("test", """{ "animations": { "wave": { "length": 0.5 } } }""", _ => null);
        var figure = new SceneObject("figure").Add(new SkeletonRenderer { Data = data });
        var completions = 0;
        figure.Skeleton!.Play("wave", loop: true, () => completions++);
        // 0.6 seconds pass the end of the 0.5 long animation once. As it loops, another second
        // would bring more calls if the callback were kept.
        Clock.Run(0.6);
        figure.Object.Park(null);
        figure.Object.Unpark();
        Clock.Run(1);

        Assert.Equal(1, completions);
    }

    [Fact]
    public void A_toggle_back_from_the_pool_does_not_undo_the_choice_made_meanwhile()
    {
        var group = Root.Add<ToggleGroup>();
        var first = Plate(Root, 0, 0, 50, 50).Add(new Toggle { Group = group, IsOn = true });
        var second = Plate(Root, 100, 0, 50, 50).Add(new Toggle { Group = group });
        first.ValueChanged.AddListener(_ => Assert.Fail("No event reaches a parked toggle."));
        first.Object.Park(null);
        // The tap lands on the second toggle, which spans x 100 to 150. The first must come back
        // switched off, and its listener must not hear of it.
        Tap(120, 20);
        first.Object.Unpark(Root);

        Assert.Equal((false, true), (first.IsOn, second.IsOn));
    }

    [Fact]
    public void A_pressed_and_selected_button_comes_back_from_the_pool_at_rest_and_in_its_place()
    {
        var button = Plate(Root, 100, 100, 50, 50).Add<Button>();
        button.Clicked.AddListener(() => Assert.Fail("The press belonged to the earlier use."));
        var place = button.Object.Position;
        // The press is held while the button goes through the pool; the Release at the end must
        // not count as a click.
        Press(120, 120);
        button.Object.Park(Root);
        button.Object.Unpark(Root);
        Assert.Equal((ControlState.Normal, null, place), (button.State, EventDispatcher.Selected, button.Object.Position));
        Release();
    }

    [Fact]
    public void A_rectangle_keeps_its_place_in_the_world_under_a_parent_of_another_size()
    {
        var (small, large) = (Box(Root, 200, 200, 100, 100), Box(Root, 200, 200, 400, 400));
        var badge = Box(small.Object, 0, 0, 20, 20);
        badge.Set(Vector2.One, Vector2.One, Vector2.Zero, new Vector2(20));
        // The parents share a position and differ only in size, so whatever part of the badge's
        // place depends on the parent's size has to be worked out anew.
        small.Object.LocalPosition = large.Object.LocalPosition = Vector3.Zero;
        var place = badge.Object.Position;
        badge.Object.SetParent(large.Object, keepWorld: true);

        Assert.Equal(place, badge.Object.Position);
    }

    [Fact]
    public void A_copy_gets_a_property_block_of_its_own_with_the_same_values()
    {
        var original = new SceneObject("soldier").Add<SpriteRenderer>();
        original.Properties.SetFloat("_Glow", 2);
        var copy = original.CopyObject();
        // Changed after the copy was made: a shared block would show 3 there.
        original.Properties.SetFloat("_Glow", 3);

        Assert.Equal(2, copy.Properties.GetFloat("_Glow"));
    }

    [Fact]
    public void A_copy_of_a_field_that_has_been_edited_has_one_caret()
    {
        var field = NewField(Root);
        Tap(20, 20);
        var copy = field.CopyObject(Root);
        // The copy lies exactly over the field, so the same tap now reaches the copy and takes the
        // focus from the original.
        Tap(20, 20);

        Assert.Equal((false, true), (field.isFocused, copy.isFocused));
        // A caret that was copied along with the field and then made again would show up as an
        // extra child.
        Assert.Equal(field.Object.ChildCount, copy.Object.ChildCount);
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("park")]
    [InlineData("hide")]
    public void Text_entry_ends_with_the_window_of_the_field(string end)
    {
        var window = Box(Root, 0, 0, 500, 500).Object;
        NewField(window);
        Tap(20, 20);
        Assert.True(Input.TextEntry);

        if (end == "destroy")
            window.Destroy();
        else if (end == "park")
            window.Park(null);
        else
            window.Active = false;
        // Checked without a Step, so focus and text entry must end inside the call that takes the
        // window away.
        Assert.Equal((false, null), (Input.TextEntry, EventDispatcher.Selected));
    }

    [Fact]
    public void A_window_can_use_its_widgets_in_its_enabled_hook()
    {
        var window = Box(Root, 0, 0, 500, 500).Object;
        window.Active = false;
        var field = NewField(window);
        // A parent's enable runs before its child's, so the request reaches the field before its
        // own enable hook and must not be lost.
        window.Add(new Probe("window", [])).On["enable"] = field.ActivateInputField;
        window.Active = true;
        Step();

        Assert.True(field.isFocused);
    }

    [Fact]
    public void A_routine_can_start_in_the_created_hook()
    {
        var journal = new List<string>();
        var probe = new Probe("a", []);
        // Set before Add, because Add runs create at once on an active object.
        probe.On["create"] = () => probe.StartRoutine(Steps());
        new SceneObject("host").Add(probe);
        Step();
        Assert.Equal(["first", "second"], journal);

        IEnumerator Steps()
        {
            journal.Add("first");
            yield return null;
            journal.Add("second");
        }
    }

    [Fact]
    public void Killing_the_tweens_of_a_widget_reaches_those_in_sequences()
    {
        var (direct, queued) = (Box(Root, 0, 0, 10, 10), Box(Root, 0, 0, 10, 10));
        Tween.AnchoredMove(direct, new Vector2(100), 0.2f);
        // The move waits inside a sequence and has not begun when it is killed. The run of 0.5
        // seconds covers the wait and the move, 0.3 together, so a survivor would have shifted the
        // box.
        Tween.Sequence().Wait(0.1f).Then(Tween.AnchoredMove(queued, new Vector2(100), 0.2f));
        Tween.KillAll(direct);
        // KillAll is given the object here and the widget above; both must reach the tweens.
        Tween.KillAll(queued.Object);
        Clock.Run(0.5);

        Assert.Equal((Vector2.Zero, Vector2.Zero), (direct.AnchoredPosition, queued.AnchoredPosition));
    }

    [Fact]
    public void The_earlier_listener_hears_again_when_a_later_one_goes()
    {
        var first = new SceneObject("map").Add<SoundListener>();
        new SceneObject("battle").Add<SoundListener>().Object.Destroy();

        Assert.Same(first, SoundListener.Current);
    }

    /// <summary>
    /// The field covers x 0 to 200 and y 0 to 40 of its parent, so that a tap at (20, 20) lands on
    /// it.
    /// </summary>
    private static InputField NewField(SceneObject parent)
    {
        var plate = Plate(parent, 0, 0, 200, 40);
        return plate.Add(new InputField { textComponent = Box(plate, 0, 0, 200, 40).Object.Add<Text>() });
    }
}
