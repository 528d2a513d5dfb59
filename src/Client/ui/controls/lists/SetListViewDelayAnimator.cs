namespace Client;

/// <summary>Beside a list: slows the entry animations of new content so that its items arrive one after another.</summary>
public class SetListViewDelayAnimator : Component
{
    /// <summary>Seconds by which each item ends later than the one before it.</summary>
    public float AnimatorDelay = 0.15f;

    /// <summary>Whether items that scroll into view play their animation; else it is over at once.</summary>
    public bool PlayAnimOnScroll;

    /// <summary>The length of the entry animation; 0 takes it from the first item.</summary>
    public float AnimLength;

    private const float InstantSpeed = 10000;

    /// <summary>Where the animation of new content begins: a list that changes its rows is at no time empty.</summary>
    private const float Beginning = 0.2f;

    private ListView? m_listView;
    private int m_startIndex;

    public float DefaultAnimSpeed => PlayAnimOnScroll ? 1 : InstantSpeed;

    public void SetItemAnimatorDelay(ListView.ListItem item)
    {
        if (m_listView == null || item.Animator is not { } animator || !item.HasGameObject())
            return;

        if (!m_listView.isSwitchMenu || (m_startIndex < 1 && !m_listView.isFirstFillContent))
        {
            // One that is still coming in goes on doing so.
            if (animator.NormalizedTime is > 0 and < 1)
                return;

            animator.Speed = DefaultAnimSpeed;
            if (!PlayAnimOnScroll)
                animator.Advance(1);
            return;
        }

        if (AnimLength == 0)
            AnimLength = ClientUtils.GetFirstAnimationLength(animator);

        // An item before the cascade's first would get no speed or a negative one, and never appear.
        var place = Math.Max(0, item.index - m_startIndex);
        animator.Speed = AnimLength > 0 ? AnimLength / (AnimLength + AnimatorDelay * place) : 1;
        animator.Play(animator.CurrentState?.Name, normalizedTime: Beginning);
    }

    public void SetAnimator(bool needResetAnimator)
    {
        if (m_listView is not { itemList: var items })
            return;

        m_startIndex = needResetAnimator ? FirstShownIndex(items) : 0;
        for (var i = 0; i < items.Count; i++)
        {
            if (needResetAnimator)
                SetItemAnimatorDelay(items[i]);
            items[i].Animator?.Enabled = true;
        }
    }

    protected override void OnCreate()
    {
        m_listView = Get<ListView>();
        m_listView?.BeforeItemEnter += SetItemAnimatorDelay;
        m_listView?.OnShowContent += SetAnimator;
    }

    protected override void OnDestroy()
    {
        m_listView?.BeforeItemEnter -= SetItemAnimatorDelay;
        m_listView?.OnShowContent -= SetAnimator;
    }

    private static int FirstShownIndex(IReadOnlyList<ListView.ListItem> items) =>
        items.FirstOrDefault(item => item.HasGameObject())?.index ?? -1;
}
