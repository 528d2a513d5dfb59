/*
 * Hands this frame's title label and buttons to FrameSubView, whose shared methods act on them.
 */
namespace Client;

/// <summary>The middle and the small frame.</summary>
public partial class DialogFrameSubView
{
    protected override LanguageText Title => m_lbl_title_LanguageText;

    protected override GameButton CloseButton => m_btn_close_GameButton;

    protected override GameButton BackButton => m_btn_back_GameButton;
}
