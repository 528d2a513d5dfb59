namespace Engine;

/// <summary>Plays turns of the wheel, and pinches on a touchpad, as two fingers that spread or close about the pointer.</summary>
internal sealed class WheelPinch
{
    private const float StartDistance = 400;
    private const float StepFactor = 1.05f;
    private const int StepsPerNotch = 3;
    private const int MostWaitingSteps = 18;

    // Between these, a step changes the distance by more than the 10 pixels that readers of a pinch take for a move.
    private const float LeastDistance = 240;
    private const float GreatestDistance = 1600;

    private float _waitingSteps;
    private int _direction;
    private float _distance;
    private float _change;
    private Vector2 _center;

    /// <summary>Null while the fingers are off the screen.</summary>
    public TouchPhase? Phase { get; private set; }

    public void Turn(float notches) => Add(notches * StepsPerNotch);

    /// <summary>Follows a touchpad's own two fingers, whose distance has grown to so many times what it was.</summary>
    public void Scale(float factor)
    {
        if (factor > 0)
            Add(MathF.Log(factor, StepFactor));
    }

    public void Cancel()
    {
        _waitingSteps = 0;
        Phase = Phase is null or TouchPhase.Ended ? null : TouchPhase.Ended;
    }

    public void Advance(Vector2 pointer)
    {
        if (Phase is null or TouchPhase.Ended)
        {
            Phase = Phase == null && MathF.Abs(_waitingSteps) >= 1 ? TouchPhase.Began : null;
            (_center, _distance, _change, _direction) = (pointer, StartDistance, 0, MathF.Sign(_waitingSteps));
            return;
        }

        // The fingers move on as they lift, because readers of a pinch learn of each step one frame late.
        var goesOn = _waitingSteps * _direction >= 1 && _distance is > LeastDistance and < GreatestDistance;
        _change = _distance * (MathF.Pow(StepFactor, _direction) - 1);
        _distance += _change;
        Phase = goesOn ? TouchPhase.Moved : TouchPhase.Ended;
        if (goesOn)
            _waitingSteps -= _direction;
    }

    private void Add(float steps)
    {
        if (MathF.Sign(steps) != MathF.Sign(_waitingSteps))
            _waitingSteps = 0;
        _waitingSteps = Math.Clamp(_waitingSteps + steps, -MostWaitingSteps, MostWaitingSteps);
    }

    public Touch Finger(int index)
    {
        var side = new Vector2(index == 0 ? -0.5f : 0.5f, 0);
        return new Touch(_center + (side * _distance), side * _change, Phase ?? TouchPhase.Ended);
    }
}
