using System.Globalization;

namespace Client;

/// <summary>Keeps a number field and a slider from 0 to 1 on the same whole number, and reports each number to its owner.</summary>
public class InputSliderControl
{
    // The position of a number, multiplied back, may fall just short of that number.
    private const double RoundingSlack = 1e-6;

    private Action<int, int>? m_numChangeCallback;
    private GameSlider m_sd_count_GameSlider = null!;
    private GameInput m_ipt_count_GameInput = null!;
    private LanguageText? m_show_text;
    private bool m_isChangeInput;
    private bool m_isChangeSilder;
    private int m_index;

    public int MinVal { get; private set; }

    public int MaxVal { get; private set; }

    public void Init(GameInput field, GameSlider slider, Action<int, int>? callback) => Init(field, slider, null, callback);

    /// <param name="field">The number field.</param>
    /// <param name="slider">The slider.</param>
    /// <param name="label">Shows the number with thousands separators.</param>
    /// <param name="callback">Gets the number and the index of <see cref="UpdateIndex"/>.</param>
    public void Init(GameInput field, GameSlider slider, LanguageText? label, Action<int, int>? callback)
    {
        m_ipt_count_GameInput = field;
        m_sd_count_GameSlider = slider;
        m_show_text = label;
        m_numChangeCallback = callback;
        field.onValueChanged.AddListener(OnTyped);
        field.onEndEdit.AddListener(OnInputChange);
        slider.ValueChanged.AddListener(OnSilderChange);
    }

    public void UpdateMinMax(int minVal, int maxVal)
    {
        if (maxVal < minVal)
            Log.Error($"minVal:{minVal} > maxVal:{maxVal}");
        MinVal = minVal;
        MaxVal = Math.Max(minVal, maxVal);
    }

    public void UpdateIndex(int num) => m_index = num;

    /// <summary>Puts a number in. One that the field shows already only moves the slider, unless <paramref name="isChange"/>.</summary>
    public void SetInputVal(int val, bool isChange = false)
    {
        m_isChangeInput = true;
        var text = TextOf(val);
        var isShown = m_ipt_count_GameInput.text == text;
        if (isShown)
            SetSilderVal(PositionOf(val));
        m_ipt_count_GameInput.SetTextWithoutNotify(text);
        if (!isShown || isChange)
            OnInputChange(text);
    }

    public void SetSilderVal(double val)
    {
        m_isChangeSilder = true;
        m_sd_count_GameSlider.Value = val;
    }

    public void OnInputChange(string text)
    {
        if (!m_isChangeInput)
            return;

        var number = NumberIn(text);
        MoveSlider(number);
        Accept(number);
    }

    public void OnSilderChange(double val)
    {
        if (!m_isChangeSilder)
            return;

        var number = (int)(MaxVal * val + RoundingSlack);
        if (number == 0 && val > 0)
            m_sd_count_GameSlider.Value = PositionOf(1);
        else
            Accept(number == 0 ? MinVal : number);
    }

    public void SetText(int val) => m_show_text?.text = ClientUtils.FormatComma(val);

    public void NumChangeCallback(int num) => m_numChangeCallback?.Invoke(num, m_index);

    private static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// What the buttons say follows each digit, since a tap on them takes the number as it stands. The field is put right when it is left.
    /// </summary>
    private void OnTyped(string text)
    {
        if (!m_ipt_count_GameInput.isFocused)
            return;

        var number = NumberIn(text);
        MoveSlider(number);
        Report(number);
    }

    private int NumberIn(string text) =>
        double.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var typed) && !double.IsNaN(typed)
            ? (int)Math.Clamp(typed, MinVal, MaxVal)
            : MinVal;

    private void MoveSlider(int number)
    {
        m_isChangeSilder = false;
        m_sd_count_GameSlider.Value = PositionOf(number);
        m_isChangeSilder = true;
    }

    private double PositionOf(int number) => MaxVal > 0 ? (double)number / MaxVal : 0;

    private void Accept(int number)
    {
        m_isChangeInput = true;
        m_ipt_count_GameInput.SetTextWithoutNotify(TextOf(number));
        Report(number);
    }

    private void Report(int number)
    {
        SetText(number);
        NumChangeCallback(number);
    }
}
