/*
 * Runs tweens against one scene object and checks the value at a given time together with the
 * number of completions. Count is the completion callback, so _completions tells a tween that
 * ended by itself from one that was cut off. Most expected values come from linear motion over
 * tenths of a second.
 */
namespace Engine.Tests;

public class TweenTests : AnimationTest
{
    private readonly SceneObject _target;
    private int _completions;

    public TweenTests() => _target = new SceneObject("target");

    [Fact]
    public void MovesOneAxisWithTheDefaultEaseAndCompletesOnce()
    {
        Tween.LocalMoveX(_target, 100, 1).OnComplete(Count);
        Run(0.5);
        // The default ease slows down towards the end: halfway it has covered 1 - 0.5 * 0.5 = 0.75
        // of the distance.
        Assert.Equal(75, _target.LocalPosition.X, 1e-3);

        // The tween may write only X, so a change that others make to Y while it runs has to
        // survive.
        _target.LocalPosition += Vector3.UnitY;
        Run(0.5);
        Assert.Equal((new Vector3(100, 1, 0), 1), (_target.LocalPosition, _completions));
        Run(1);
        Assert.Equal(1, _completions);
    }

    [Fact]
    public void NoDurationAppliesAtOnceAndNeverAgain()
    {
        Tween.Scale(_target, 3, 0).OnComplete(Count);
        Assert.Equal(new Vector3(3), _target.LocalScale);

        // The scale was set within the call, before any frame. Changing it now shows whether a
        // later frame would apply the tween again.
        _target.LocalScale = Vector3.One;
        Run(0.2);
        Assert.Equal((Vector3.One, 1), (_target.LocalScale, _completions));
    }

    [Theory]
    [InlineData("kill")]
    [InlineData("destroy")]
    [InlineData("reuse")]
    public void EndsSilentlyWhereItStands(string how)
    {
        var value = 0f;
        // The last argument ties the tween to the object, so that killing by target, destroying
        // and parking can find it. Each of them leaves the value at 4, where 0.4 seconds had
        // brought it.
        var tween = Tween.Number(0, 10, 1, number => value = number, _target).SetEase(Ease.Linear).OnComplete(Count);
        Run(0.4);
        if (how == "kill")
            Tween.KillAll(_target);
        if (how == "destroy")
            _target.Destroy();
        if (how == "reuse")
        {
            _target.Park(null);
            _target.Unpark();
        }

        Run(1);
        Assert.Equal(4, value, 1e-3);
        Assert.Equal((false, 0), (tween.IsActive, _completions));
    }

    [Fact]
    public void GoesBackAndForthInUnscaledTime()
    {
        Time.Scale = 0;
        Tween.LocalMoveY(_target, 10, 1).SetEase(Ease.Linear).PingPong().Unscaled().OnComplete(Count);
        Tween.LocalMoveX(_target, 10, 1);
        // Three legs of one second end at 10, and 0.3 of the way back gives 7. The scaled tween
        // stands still at time scale 0, and a ping-pong never completes.
        Run(3.3);
        Assert.Equal(7, _target.LocalPosition.Y, 1e-3);
        Assert.Equal((0, 0), (_target.LocalPosition.X, _completions));
    }

    [Fact]
    public void ASequenceKeepsItsOrderInALongFrameAndCanKillItself()
    {
        List<float> seen = [];
        // The steps up to the second Record take 0.07 seconds and fit into one frame. Record must
        // still see 0 before the move and 5 after it.
        var sequence = Tween.Sequence(_target).Wait(0.02f).Call(Record).Then(Tween.LocalMoveX(_target, 5, 0.05f)).Call(Record);
        // This is a statement of its own because sequence must be assigned before its Kill can be
        // passed. The kill falls due after 0.17 seconds, and neither the Record behind it nor the
        // completion may follow.
        sequence.Wait(0.1f).Call(sequence.Kill).Call(Record).OnComplete(Count);
        Run(0.1);
        Assert.Equal([0, 5], seen);
        Run(1);
        Assert.Equal((2, 0), (seen.Count, _completions));

        void Record() => seen.Add(_target.LocalPosition.X);
    }

    [Fact]
    public void OverlappingShakesKeepToTheirAxisAndComeHome()
    {
        var home = _target.LocalPosition = new Vector3(4, 5, 6);
        Tween.Shake(_target, 1, new Vector3(0, 3, 0));
        Run(0.3);
        Assert.NotEqual(home.Y, _target.LocalPosition.Y);
        Assert.Equal(home.XZ(), _target.LocalPosition.XZ());

        // The second shake starts while the first has moved the object, so it must not take that
        // displaced position for home. After another 1.1 seconds both are over.
        Tween.Shake(_target, 1, new Vector3(0, 3, 0));
        Run(1.1);
        Assert.Equal(0, Vector3.Distance(home, _target.LocalPosition), 1e-4);
    }

    private void Count() => _completions++;
}
