namespace Client;

/// <summary>Runs once, when the facade starts: prepares what lasts for the whole process, then asks for the first reload.</summary>
public sealed class StartUpCommand : GameCmd
{
    /// <summary>A language that the next start takes in place of the stored one, which stays as it is.</summary>
    public static int? LanguageOfRun { get; set; }

    public override void Execute(Notification notification)
    {
        if (HotfixUtil.IsLogShow())
            DisplaySwitches.ShowOverlay(nameof(LogConsole), true);
        if (HotfixUtil.IsDebugable())
            DisplaySwitches.ShowOverlay(nameof(FrameRateMonitor), true);

        QualitySetting.Init();
        AudioManager.Instance.LoadMainBank();
        LanguageUtils.LoadCache();
        if (LanguageOfRun is { } language)
            LanguageUtils.SetLanguage(language);
        LanguageOfRun = null;
        if (CoreUtils.dataService.QueryRecord<ConfigDefine>(0) is { } config)
            BangLayoutCompment.HorizonOffset = ClientUtils.ConfigUintToFloat(config.Android_adaptation);
        PlatformMessages.Install();
        if (LanguageUtils.GetLanguage() == (int)SystemLanguage.Unknown)
            LanguageUtils.SetLanguage(DefaultLanguage(Device.Language));
        Notify(CmdConstant.ReloadGame);
    }

    /// <summary>The language that is switched on for the device's own, else English.</summary>
    internal static int DefaultLanguage(int deviceLanguage) =>
        CoreUtils.dataService.QueryRecords<LanguageSetDefine>()
            .Find(set => set.enumSwitch == 1 && set.telephone?.Contains(deviceLanguage) == true)?.ID
        ?? (int)SystemLanguage.English;
}
