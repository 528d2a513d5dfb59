namespace Client;

/// <summary>Asks the player for a name and a password, where a phone would open the platform's web page.</summary>
internal sealed class PassportPrompt(StandInSdk sdk)
{
    public const int LongestName = 32;

    private static readonly UIInfo s_window = new("UI_Win_Passport", typeof(PassportView), UI.s_popWinPop, EnumMaskStatus.kOnlyShow);

    private Action<PassportEntry?>? m_waiting;

    /// <summary>The callback gets null if the player gives up, or if a newer question takes the window over.</summary>
    public void Ask(Action<PassportEntry?> onEntry)
    {
        if (sdk.Switches.Passport is { } scripted)
        {
            onEntry(scripted);
            return;
        }

        Answer(null);
        m_waiting = onEntry;
        CoreUtils.uiManager.ShowUI(s_window, null, this);
    }

    /// <summary>Whether nobody has the name yet, so that its password has to be typed twice.</summary>
    public bool IsNew(PassportEntry entry) => FindRegistered(entry) == null;

    /// <summary>The id of the text that tells why the entry will not do; 0 if it will.</summary>
    public int FindFault(PassportEntry entry, string repeated)
    {
        if (entry.Key.Length == 0)
            return 1906017;
        if (FindRegistered(entry) is { } known)
            return known.Password?.Matches(entry.Password) == true ? 0 : 1906020;
        if (TessivSDKUtils.FindPasswordFault(entry.Password, entry.Password) != null)
            return 1906018;
        return repeated == entry.Password ? 0 : 1906019;
    }

    public void Close(PassportEntry? entry)
    {
        Answer(entry);
        CoreUtils.uiManager.CloseUI(s_window);
    }

    public void Answer(PassportEntry? entry)
    {
        var waiting = m_waiting;
        m_waiting = null;
        waiting?.Invoke(entry);
    }

    private StoredBinding? FindRegistered(PassportEntry entry)
    {
        try
        {
            return sdk.Store.State.FindPassport(entry.Key);
        }
        catch (SdkRefusal)
        {
            // The request itself reports a store that cannot be read.
            return null;
        }
    }
}
