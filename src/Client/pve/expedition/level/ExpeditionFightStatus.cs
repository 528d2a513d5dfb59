namespace Client;

/// <summary>Where a level of the expedition stands.</summary>
public enum ExpeditionFightStatus
{
    None,
    PrepareNormal,
    PreparePreview,
    WatingForStart,
    Fightting,
    WatingForFinish,
}
