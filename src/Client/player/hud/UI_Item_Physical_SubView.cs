namespace Client;

/// <summary>The number of spent action points that floats away from their bar.</summary>
public partial class UI_Item_Physical_SubView
{
    private const string Clip = "UI_Item_Physical";

    private Action? m_endCallback;
    private float m_animationLength;
    private bool m_isPlaying;

    /// <param name="endCallback">Runs after each showing.</param>
    public void Init(Action endCallback)
    {
        m_endCallback = endCallback;
        m_animationLength = UIHelper.GetLengthByName(m_UI_Item_Physical_Animator, Clip) is > 0 and var length ? length : 1;
        gameObject.SetActive(false);
    }

    /// <summary>False while the last number is still shown.</summary>
    public bool Show(long difference)
    {
        if (m_isPlaying)
            return false;

        m_isPlaying = true;
        m_lbl_languageText_LanguageText.text = $"{difference}";
        gameObject.SetActive(true);
        m_UI_Item_Physical_Animator.Play(Clip, normalizedTime: 0);
        Timer.Start(m_animationLength, EndCallback, owner: gameObject);
        return true;
    }

    private void EndCallback()
    {
        m_isPlaying = false;
        gameObject.SetActive(false);
        m_endCallback?.Invoke();
    }
}
