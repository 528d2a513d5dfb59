/*
 * Fills the widget template with sample content and wires its controls to one another, so that
 * each can be seen to work. Opening goes in a fixed order: materials, rows and listeners first,
 * then translation, then mirroring for Arabic. The listeners keep the view and their own counters
 * alive through closures, so the page itself holds no state.
 */
using Engine.UI;
using Tables;

namespace Gallery;

/// <summary>Every widget and control of the toolkit, from the template "Widgets" through its generated view.</summary>
public sealed class WidgetsPage : IPage
{
    private const int RowCount = 20;

    public string Name => "widgets";

    public void Open(int language)
    {
        var canvas = Canvas.CreateOnScreen("Canvas");
        canvas.Camera!.Clear = ClearMode.Color;
        var view = new WidgetsView(canvas.Object);
        ShowMaterials(view);
        AddRows(view);
        ConnectControls(view);
        ConnectAmount(view);

        // The rows must exist by now, because this pass reaches only phrases that are already in
        // the tree. A phrase without a translation keeps its text.
        foreach (var phrase in view.Root.GetAllInChildren<Phrase>(includeInactive: true))
            phrase.Translate((SystemLanguage)language);
        if (language == (int)SystemLanguage.Arabic)
            RightToLeft.Mirror(view.Root);
    }

    private static void ShowMaterials(WidgetsView view)
    {
        view.m_img_grey_Image.Material = Material.Grey;
        view.m_img_greyInMask_Image.Material = Material.Grey;

        var texture = new Texture(8, 8) { Filter = TextureFilter.Nearest };
        // Walks the 64 pixels row by row: i = 10 is column 2, row 1, and gets red 2/7 and green
        // 1/7. Dividing by 7 lets the last column and row reach 1.
        for (var i = 0; i < 64; i++)
            texture.SetPixel(i % 8, i / 8, new Color(i % 8 / 7f, i / 8 / 7f, 0.5f));
        view.m_img_raw_RawImage.Texture = texture;
    }

    private static void AddRows(WidgetsView view)
    {
        for (var i = 1; i <= RowCount; i++)
        {
            var row = new WidgetRowView(Assets.Instantiate("WidgetRow", view.m_pl_rows.Object));
            var label = row.m_lbl_name_Phrase;
            (label.text, label.Chinese, label.Arabic) = ($"Row {i}", $"第 {i} 行", $"الصف {i}");
            // Destroys the whole row, not just the button.
            row.m_btn_remove_Button.Clicked.AddListener(row.Root.Destroy);
        }
    }

    private static void ConnectControls(WidgetsView view)
    {
        var status = view.m_lbl_status_Phrase;
        // Captured by the listener below, so the count lasts from click to click.
        var clicks = 0;
        view.m_btn_plain_Button.Clicked.AddListener(() => status.text = $"Button: {++clicks}");
        view.m_dd_size_Dropdown.ValueChanged.AddListener(_ => status.text = $"Dropdown: {view.m_dd_size_Dropdown.SelectedOption}");
        // Escaped, so that tags typed by the user show up as plain text.
        view.m_ipt_name_InputField.onEndEdit.AddListener(name => status.text = $"InputField: {Engine.Typography.RichText.Escape(name)}");
        view.m_ck_enable_Toggle.ValueChanged.AddListener(on => view.m_pl_tabs_CanvasGroup.Interactable = on);
        view.m_ck_grey_Toggle.ValueChanged.AddListener(on => view.m_btn_plain_Button.Get<Image>()!.Material = on ? Material.Grey : null);
    }

    private static void ConnectAmount(WidgetsView view)
    {
        view.m_sd_amount_Slider.ValueChanged.AddListener(Show);
        // The listener runs only on changes, so this first call brings bar, clock, label and
        // fading in line with the starting value.
        Show(view.m_sd_amount_Slider.Value);

        void Show(double percent)
        {
            view.m_pb_amount_Slider.Value = percent;
            view.m_lbl_amount_Phrase.text = $"{percent}%";
            view.m_img_bar_Image.FillAmount = view.m_img_clock_Image.FillAmount = view.m_pl_faded_CanvasGroup.Alpha = (float)percent / 100;
        }
    }
}
