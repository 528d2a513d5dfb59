/*
 * Shows a list of agreement links in one of two modes, chosen by the type of the data the window
 * was opened with. InitData casts that data into the two fields, and BindUIData reads them, so it
 * needs InitData to have run. With a signing file, the OK button signs through the SDK, and
 * OnSigned either announces the end of the login's initialisation and closes the window, or
 * enables the button for another try. Without one, the button just closes the window.
 */
using Engine.UI;

namespace Client;

/// <summary>Has the player sign a file of agreements, which the login waits for, or shows those that apply already.</summary>
public sealed class UI_Win_AgreementMediator(SceneObject go) : WindowMediator<UI_Win_AgreementView>(go)
{
    public const string NameMediator = nameof(UI_Win_AgreementMediator);

    private const int DefaultTitleText = 100148;
    private const int SigningFailedText = 1907001;

    private TessivAgreementSigningFile? m_signingFile;
    private TessivAssignedAgreements? m_assignedAgreements;
    private bool m_isClosed;

    public override void WinClose() => m_isClosed = true;

    public override bool onMenuBackCallback() => m_signingFile != null;

    public void SetBtnEnable(bool enable) => view.m_UI_btnOK.Enable(enable);

    protected override void InitData()
    {
        m_signingFile = view.data as TessivAgreementSigningFile;
        m_assignedAgreements = view.data as TessivAssignedAgreements;
    }

    protected override void BindUIData()
    {
        if (m_signingFile is { } file)
        {
            ShowTexts(file);
            view.m_UI_btnOK.OnClick(() => Sign(file));
        }
        else
        {
            view.m_UI_btnOK.OnClick(Close);
        }

        ShowLinks(m_signingFile?.getAgreements() ?? m_assignedAgreements?.getAgreements() ?? []);
    }

    private void ShowTexts(TessivAgreementSigningFile file)
    {
        var caption = file.getLocalizedCaption();
        // English and Indonesian captions keep their spaces. In other languages each space becomes
        // U+00A0, at which a line does not break, so a space no longer decides where the text
        // wraps.
        var breaksAtSpaces = (SystemLanguage)LanguageUtils.GetLanguage() is SystemLanguage.English or SystemLanguage.Indonesian;
        view.m_lbl_Content_LanguageText.text = breaksAtSpaces ? caption : caption.Replace(' ', '\u00A0');
        view.m_lbl_title_LanguageText.text = file.getLocalizedTitle() is { Length: > 0 } title
            ? title
            : Text(DefaultTitleText);
        if (file.getLocalizedActionSign() is { Length: > 0 } action)
            view.m_UI_btnOK.SetText(action);
    }

    private void ShowLinks(List<TessivAgreement> agreements)
    {
        // The template serves as the first link, so three agreements need two copies. With no
        // agreements it is destroyed, or a link without a target would stay visible.
        var template = view.m_UI_Item_AgreementLink.gameObject;
        if (agreements.Count == 0)
        {
            template.Destroy();
            return;
        }

        var grid = view.m_pl_links_ArabLayoutCompment.Object;
        List<UI_Item_AgreementLink_SubView> links = [view.m_UI_Item_AgreementLink];
        while (links.Count < agreements.Count)
            links.Add(new UI_Item_AgreementLink_SubView(template.Copy(grid).Rect()!));
        foreach (var (link, agreement) in links.Zip(agreements))
            link.SetAgreement(agreement);
    }

    private void Sign(TessivAgreementSigningFile file)
    {
        // Disabled before the call, so that a second tap can't start another signing while this
        // one is pending.
        SetBtnEnable(false);
        TessivSDK.shareInstance().getAgreementSigning().sign(file, OnSigned);
    }

    private void OnSigned(TessivException error)
    {
        // A reload has closed the window, and the login that waited is no more.
        if (m_isClosed)
            return;

        if (error.isNone())
        {
            Notify(CmdConstant.LoginInitFinish);
            Close();
            return;
        }

        // The player may try again after a failure or a cancel, but a cancel shows no tip, as it
        // was the player's own choice.
        SetBtnEnable(true);
        if (error.getCode() != TessivSDKConstant.ErrorCode.Cancelled)
            Tip.CreateTip(SigningFailedText, error.getCode()).Show();
    }
}
