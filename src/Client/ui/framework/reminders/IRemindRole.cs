using Protomsg;

namespace Client;

/// <summary>What the reminders need of the player's proxy.</summary>
public interface IRemindRole
{
    long Rid { get; }

    /// <summary>A text that the client keeps on the server; null if there is no such slot.</summary>
    string? GetClientLocalData(ClientLocalDataType type);

    void SetClientLocalData(ClientLocalDataType type, string value);
}
