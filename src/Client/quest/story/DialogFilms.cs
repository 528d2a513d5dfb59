namespace Client;

/// <summary>What a line of a conversation waits for: the column <see cref="GuideDialogDefine.delay"/>.</summary>
public enum DialogDelay
{
    None,

    /// <summary>The raid begins, and the line comes with the smoke.</summary>
    Raid,

    /// <summary>The last citizen has left the raided village.</summary>
    VillageEmpty,
}

/// <summary>What follows a line: the column <see cref="GuideDialogDefine.dialogEvent"/>.</summary>
public enum DialogEvent
{
    None,

    /// <summary>A citizen runs through the city before the next line.</summary>
    Citizen,

    /// <summary>The barbarians leave the village.</summary>
    EndRaid,
}
