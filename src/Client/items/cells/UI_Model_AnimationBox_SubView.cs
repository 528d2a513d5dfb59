namespace Client;

/// <summary>A treasure chest that is locked, waits to be opened, opens, and stays open.</summary>
public partial class UI_Model_AnimationBox_SubView
{
    private const string Locked = "UE_TreasureBox_close", Waiting = "UE_TreasureBox_stay";
    private const string Opening = "UE_TreasureBox_open", Opened = "UE_TreasureBox_opened";

    private bool m_isOpen;
    private bool m_isOpenAni;

    /// <param name="isOpened">It has been emptied.</param>
    /// <param name="isCanOpen">It may be opened now.</param>
    /// <param name="button">Gets the sound that fits.</param>
    public void SetBox(bool isOpened, bool isCanOpen, GameButton? button = null)
    {
        m_isOpen = isOpened;
        var sound = isCanOpen && !isOpened ? AudioEvent.UIBoxCanOpenClick : AudioEvent.UIBoxCantOpenClick;
        button?.SetSound(AudioManager.Instance.GetAudioEventName(sound, isStart: true));
        Play(isOpened ? Opened : isCanOpen ? Waiting : Locked, loop: true);
    }

    public void OpenBox()
    {
        if (!m_isOpen)
            Play(Opening, loop: false);
    }

    /// <summary>Opens the chest and calls back when that has been seen, unless the chest goes first.</summary>
    /// <returns>How many seconds it takes.</returns>
    public float OpenBoxAni(Action? callback)
    {
        m_isOpenAni = true;
        Play(Opening, loop: false);
        var seconds = m_UI_Model_AnimationBox_SkeletonGraphic.Skeleton?.Current?.Duration ?? 1;
        Timer.Start(seconds, () =>
        {
            m_isOpenAni = false;
            callback?.Invoke();
        }, owner: gameObject);
        return seconds;
    }

    public bool IsOpened() => m_isOpen;

    public bool IsOpenAni() => m_isOpenAni;

    private void Play(string animation, bool loop)
    {
        var box = m_UI_Model_AnimationBox_SkeletonGraphic;
        (box.StartingAnimation, box.StartingLoop) = (animation, loop);
        box.Initialize();
    }
}
