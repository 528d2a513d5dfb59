using System.Security.Cryptography;

namespace Client;

/// <summary>The stand-in's memory: one file that only the user can read, because it holds the access keys.</summary>
internal sealed class StandInStore(string folder)
{
    private StoredState? m_state;

    public string FilePath { get; } = Path.Combine(folder, "accounts.json");

    /// <summary>The last good state, should the file be damaged or lost.</summary>
    private string CopyPath => FilePath + ".copy";

    /// <summary>The name under which a damaged file was kept, until the player has been told.</summary>
    public string? SetAside { get; set; }

    /// <exception cref="SdkRefusal">The file cannot be read.</exception>
    public StoredState State => m_state ??= OnDisk(Load);

    /// <summary>The id of this installation; empty while the file cannot be read or written.</summary>
    public string DeviceId
    {
        get
        {
            try
            {
                if (State.DeviceId.Length == 0)
                    Change(NameDevice);
                return State.DeviceId;
            }
            catch (SdkRefusal)
            {
                return "";
            }
        }
    }

    /// <summary>Makes a change and writes it. One that cannot be written is forgotten.</summary>
    /// <exception cref="SdkRefusal">The file cannot be written, or the change itself refuses.</exception>
    public void Change(Action<StoredState> change)
    {
        // From the file and not from memory, so that a change which is refused half way leaves nothing behind.
        var state = OnDisk(Load);
        change(state);
        m_state = OnDisk(() =>
        {
            Files.WritePrivate(FilePath, SdkJson.Write(state));
            return state;
        });
        WriteCopy(state);
    }

    /// <summary>Goes by what has been read already, so that any thread may ask.</summary>
    public bool HasAccount(string id, string accessKey) => m_state?.FindAccount(id)?.AccessKey == accessKey;

    private static void NameDevice(StoredState state)
    {
        if (state.DeviceId.Length == 0)
            state.DeviceId = RandomNumberGenerator.GetHexString(32, lowercase: true);
    }

    private static StoredState OnDisk(Func<StoredState> access)
    {
        try
        {
            return access();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The stored accounts cannot be used: {error.Message}");
            throw new SdkRefusal(new SdkError(TessivSDKConstant.ErrorCode.StorageFailed, error.Message));
        }
    }

    private static StoredState? ReadWhole(string path) =>
        File.Exists(path) && SdkJson.Read<StoredState>(File.ReadAllText(path)) is { } state && state.IsWhole() ? state : null;

    /// <summary>The file holds the state already, so what fails here undoes no change.</summary>
    private void WriteCopy(StoredState state)
    {
        try
        {
            Files.WritePrivate(CopyPath, SdkJson.Write(state));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The stored accounts have no new copy: {error.Message}");
        }
    }

    private StoredState Load()
    {
        if (ReadWhole(FilePath) is { } state)
        {
            if (!File.Exists(CopyPath))
                WriteCopy(state);
            return state;
        }

        // The keys in it are the only way into the player's characters, so it is never overwritten.
        if (File.Exists(FilePath))
        {
            SetAside = $"{Path.GetFileName(FilePath)}.damaged-{Path.GetRandomFileName()}";
            File.Move(FilePath, Path.Combine(folder, SetAside));
            Log.Error($"The stored accounts cannot be read. The file is kept as {SetAside}.");
        }

        if (ReadWhole(CopyPath) is not { } copy)
            return new StoredState();

        Log.Warning("The stored accounts are restored from their copy.");
        Files.WritePrivate(FilePath, SdkJson.Write(copy));
        SetAside = null;
        return copy;
    }
}
