/*
 * Supplies the title label and the buttons that FrameSubView's shared methods work on.
 */
namespace Client;

/// <summary>The large frames.</summary>
public partial class WindowFrameSubView
{
    protected override LanguageText Title => m_lbl_title_LanguageText;

    protected override GameButton CloseButton => m_btn_close_GameButton;

    protected override GameButton BackButton => m_btn_back_GameButton;
}
