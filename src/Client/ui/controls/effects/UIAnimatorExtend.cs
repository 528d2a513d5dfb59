namespace Client;

/// <summary>On a state: the animator's speed follows a curve over the state's normalised time.</summary>
public class UIAnimatorExtend : StateBehaviour
{
    public Curve m_curve = Curve.Constant(1);

    public override void OnEnter(Animator animator, AnimatorState state) => animator.Speed = 1;

    public override void OnUpdate(Animator animator, AnimatorState state, float normalizedTime) =>
        animator.Speed = m_curve.Evaluate(normalizedTime);

    public override void OnExit(Animator animator, AnimatorState state) => animator.Speed = 1;
}
