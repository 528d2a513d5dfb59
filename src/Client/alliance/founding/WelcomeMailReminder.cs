namespace Client;

/// <summary>Reminds an officer, once in each alliance, that it has a welcome mail to write.</summary>
internal static class WelcomeMailReminder
{
    public static bool IsDue => Preferences.GetInt(Key) != 1 && Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.editInfo);

    private static string Key => FormattableString.Invariant($"{Proxy<PlayerProxy>().StoredName}{Proxy<AllianceProxy>().GetGuildId()}_GuildWelcome");

    public static void MarkSeen()
    {
        Preferences.SetInt(Key, 1);
        Notify(CmdConstant.AllianceSettingWelcomeMailChange);
    }
}
