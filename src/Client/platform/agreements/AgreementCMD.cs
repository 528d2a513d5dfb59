namespace Client;

/// <summary>Asks during the login whether something is to be signed. Ends in the agreement window or in "LoginInitFinish".</summary>
public sealed class AgreementCMD : GameCmd
{
    private static TessivAgreementSigningController Controller => TessivSDK.shareInstance().getAgreementSigning().signing();

    // A game without a guide has none to interrupt.
    private static bool IsPastGuide => FindProxy<GuideProxy>()?.IsCompleteAllGuide() != false;

    public override void Execute(Notification notification)
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Agreement);
        Log.Info("informAsap");
        Controller.informAsap(OnTessivAgreementSigingLoadAsp);
    }

    /// <summary>What must be signed as soon as possible interrupts every player.</summary>
    public void OnTessivAgreementSigingLoadAsp(TessivException error, TessivAgreementSigningStatus status)
    {
        if (error.isNone() && !status.isNull())
        {
            Log.Info($"OnTessivAgreementSigingLoadAsp1:{status.getAgreeType()}");
            if (FileToBeSigned(status) is { } file)
            {
                CoreUtils.uiManager.ShowUI(UI.s_Agreement, null, file);
                return;
            }
        }

        Log.Info("informKindly");
        Controller.informKindly(OnTessivAgreementSigingLoadKindly);
    }

    /// <summary>What can wait is shown only to players who are past the novice guide.</summary>
    public void OnTessivAgreementSigingLoadKindly(TessivException error, TessivAgreementSigningStatus status)
    {
        if (error.isNull() || status.isNull())
        {
            Log.Info($"OnTessivAgreementSigingLoadKindly java response is null:{error} {status}");
            Notify(CmdConstant.LoginInitFinish);
            return;
        }

        if (error.isNone())
        {
            Log.Info($"OnTessivAgreementSigingLoadKindly1:{status.getAgreeType()}");
            if (FileToBeSigned(status) is { } file && IsPastGuide)
            {
                CoreUtils.uiManager.ShowUI(UI.s_Agreement, null, file);
                return;
            }
        }

        Log.Info($"OnTessivAgreementSigingLoadKindly2:{status.getAgreeType()}");
        Notify(CmdConstant.LoginInitFinish);
    }

    private static TessivAgreementSigningFile? FileToBeSigned(TessivAgreementSigningStatus status)
    {
        var file = status.prepareFileToBeSigned();
        if (!file.isNull())
            return file;

        Log.Info("mTessivAgreementSigningFile.isNull()");
        return null;
    }
}
