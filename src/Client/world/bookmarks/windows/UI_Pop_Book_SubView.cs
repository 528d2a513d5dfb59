/*
 * Shows a description and, on request, its translation; m_description keeps the source text, which
 * tells whether an answer still belongs to what is shown.
 */
namespace Client;

/// <summary>The bubble over a bookmark of the alliance.</summary>
public partial class UI_Pop_Book_SubView
{
    private string m_description = "";

    public void SetDescription(string description)
    {
        m_lbl_text_LanguageText.text = m_description = description;
        m_btn_translate_GameButton.SetVisible(true);
        m_btn_translate_GameButton.OnClick(OnTranslateBtnClick);
    }

    private void OnTranslateBtnClick() =>
        GameHelper.GetTranslator().translateText(new TessivTranslationSource(m_description), translations =>
    {
        // The answer comes later: by then the bubble may be gone or show another description,
        // whose text must not be overwritten.
        if (gameObject.IsMissing() || translations.getByIndex(0) is not { } translation || translation.getSourceText() != m_description)
            return;

        m_lbl_text_LanguageText.text = translation.getText();
        m_btn_translate_GameButton.SetVisible(false);
    }, static (error, _) => ClientUtils.TellNotTranslated(error));
}
