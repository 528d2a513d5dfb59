namespace Client;

/// <summary>The kinds of local reminder. Each is also a row of PushMessageData and the id under which the device knows it.</summary>
public enum EnumNotificationType
{
    Building = 1001,
    Train = 1002,
    Tech = 1003,
    NewActivity = 5001,
    MaxResource = 6001,
    DailySupport = 9001,
    DailySupportExpiredSoon = 9002,
}
