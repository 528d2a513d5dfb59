/*
 * Leads from the settings window to the other windows and keeps its clock text current. The link
 * to the agreements depends on a list kept in PlayerProxy: BindUIData shows the link by what is
 * there and, if that is null, asks the SDK, whose callback stores the answer and updates the link.
 */
namespace Client;

/// <summary>The hub of the settings, with the game's version and the server's clock.</summary>
public sealed class PlayerSettingMediator(SceneObject go) : WindowMediator<PlayerSettingView>(go)
{
    private const int VersionText = 100007, SdkErrorText = 100125, CreditsText = 1971028;

    /// <summary>
    /// Without a server config no codes are offered. With one, a missing switch counts as on, so
    /// only a value other than "1" hides the button.
    /// </summary>
    private static bool OffersGiftCodes =>
        TessivSDK.appConfig?.getServerConfig() is { } config && config.misc?.codeExchangeSwitch is null or "1";

    protected override void BindUIData()
    {
        view.m_lbl_version_LanguageText.Set(VersionText, VersionUtil.GetVersionStr());
        RefreshTime();
        Every(1, RefreshTime);
        view.m_UI_Item_PlayerDataBtn9.SetVisible(OffersGiftCodes);
        ShowAgreementLink();
        // A failed request leaves null here, so opening the window again asks once more.
        if (Proxy<PlayerProxy>().AssignedAgreements == null)
            TessivSDK.shareInstance().getAgreementSigning().requestAssignedAgreements(OnTessivAssignedAgreementsLoad);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Item_PlayerDataBtn.OnClick(OpenLanguages);
        view.m_UI_Item_PlayerDataBtn1.OnClick(() => UI.s_searchPerformer.Show());
        view.m_UI_Item_PlayerDataBtn3.OnClick(() => UI.s_generalSetting.Show());
        view.m_UI_Item_PlayerDataBtn4.OnClick(() => UI.s_NoticeSetting.Show());
        view.m_UI_Item_PlayerDataBtn6.OnClick(() => UI.s_AccountCenter.Show());
        view.m_UI_Item_PlayerDataBtn7.OnClick(() => UI.s_helper.Show());
        view.m_UI_Item_PlayerDataBtn8.OnClick(() => UI.s_community.Show());
        view.m_UI_Item_PlayerDataBtn9.OnClick(() => UI.s_giftBag.Show());
        view.m_UI_Model_Credits.OnClick(() => HotfixUtil.OpenUrl(StandInUrls.Page(LocalPages.Credits), Text(CreditsText)));
        view.m_UI_Model_Link.OnClick(() => UI.s_Agreement.Show(Proxy<PlayerProxy>().AssignedAgreements));
    }

    private static void OpenLanguages()
    {
        UI.s_gameTool.Close();
        UI.s_Pop_LanguageSet.Show(LanguageSetMediator.OpenType.Setting);
    }

    private void RefreshTime() => view.m_lbl_date_LanguageText.text = MainClock.TimeOfDay;

    private void OnTessivAssignedAgreementsLoad(TessivException error, TessivAssignedAgreements agreements)
    {
        // The answer may come when this window is no longer the registered one. It is then
        // dropped, and neither the view nor the stored list is touched.
        if (FindMediator<PlayerSettingMediator>() != this)
            return;

        Proxy<PlayerProxy>().AssignedAgreements = error.isNone() ? agreements : null;
        if (!error.isNone())
            TessivSDKUtils.shareInstance().ShowToast(Text(SdkErrorText, error.getCode()));
        ShowAgreementLink();
    }

    /// <summary>
    /// The pattern needs at least one agreement, so null and an empty list both hide the link.
    /// </summary>
    private void ShowAgreementLink() =>
        view.m_UI_Model_Link.SetVisible(Proxy<PlayerProxy>().AssignedAgreements?.getAgreements() is [_, ..]);
}
