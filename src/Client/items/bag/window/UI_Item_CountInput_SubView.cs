using System.Globalization;

namespace Client;

/// <summary>A count from 1 to a limit, which is typed or stepped. Whatever is typed is put right at once.</summary>
public partial class UI_Item_CountInput_SubView
{
    /// <summary>The most that is used or bought at once.</summary>
    public const int InputLimit = 9999;

    private int m_most = 1;

    public event Action? Changed;

    public int Count { get; private set; } = 1;

    public void Show(long count, long most)
    {
        m_most = (int)Math.Clamp(most, 1, InputLimit);
        Set(count);
    }

    protected override void BindEvent()
    {
        m_btn_substract_GameButton.OnClick(() => Set(Count - 1));
        m_btn_add_GameButton.OnClick(() => Set(Count + 1));
        m_btn_max_GameButton.OnClick(() => Set(m_most));
        m_ipt_num_GameInput.onValueChanged.AddListener(OnTyped);
    }

    private void OnTyped(string text)
    {
        var typed = int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
        Set(typed);

        // Whoever has emptied the field types the number next, and the 1 that stands in for it must not become its first digit.
        if (typed == 0)
            m_ipt_num_GameInput.SelectAll();
    }

    private void Set(long count)
    {
        Count = (int)Math.Clamp(count, 1, m_most);
        m_ipt_num_GameInput.SetTextWithoutNotify(Count.ToString(CultureInfo.InvariantCulture));
        m_lbl_ipt_format_LanguageText.text = ClientUtils.FormatComma(Count);
        Gray(m_btn_substract_MakeChildrenGray, Count == 1);
        Gray(m_btn_add_MakeChildrenGray, Count == m_most);
        Gray(m_btn_max_MakeChildrenGray, Count == m_most);
        Changed?.Invoke();

        static void Gray(MakeChildrenGray button, bool isGray)
        {
            if (isGray)
                button.Gray();
            else
                button.Normal();
        }
    }
}
