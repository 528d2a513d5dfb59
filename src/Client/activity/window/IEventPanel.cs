namespace Client;

/// <summary>What the events window shows of one event. It is made for the event, and goes when the player chooses another.</summary>
public interface IEventPanel
{
    /// <summary>The server has told all that the panel has asked for.</summary>
    bool IsAnswered { get; }

    void Init(ActivityItemData menuData);

    /// <summary>The player comes back to it from the calendar, or has claimed something in it.</summary>
    void Return(ActivityItemData menuData)
    {
    }

    /// <summary>The progress of its event has changed as a whole.</summary>
    void RefreshSchedule()
    {
    }
}
