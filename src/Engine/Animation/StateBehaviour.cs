namespace Engine;

/// <summary>Code attached to a state. All animators that use the file share the instance, so it keeps no state of theirs.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, AnimatorState state)
    {
    }

    public virtual void OnUpdate(Animator animator, AnimatorState state, float normalizedTime)
    {
    }

    public virtual void OnExit(Animator animator, AnimatorState state)
    {
    }
}
