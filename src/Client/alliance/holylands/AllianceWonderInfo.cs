using Protomsg;

namespace Client;

public enum AllianceWonderType
{
    HolyLand,

    /// <summary>A pass.</summary>
    CheckPoint,
}

/// <summary>A holy land or pass that the alliance holds.</summary>
public sealed class AllianceWonderInfo
{
    public AllianceWonderType type;

    /// <summary>A row of <see cref="TempleDefine"/> or of <see cref="PassDefine"/>.</summary>
    public int configId;

    public bool isBattle;

    /// <summary>In server units.</summary>
    public Vector2 pos;

    public int state;

    public static AllianceWonderInfo Of(GuildTempleData data) =>
        Of(AllianceWonderType.HolyLand, data.ConfigId, data.IsBattle, data.Pos, data.Status);

    public static AllianceWonderInfo Of(GuildPassData data) =>
        Of(AllianceWonderType.CheckPoint, data.ConfigId, data.IsBattle, data.Pos, data.Status);

    private static AllianceWonderInfo Of(AllianceWonderType type, uint configId, bool isBattle, vector2d? pos, uint status) =>
        new() { type = type, configId = (int)configId, isBattle = isBattle, pos = new(pos?.X ?? 0, pos?.Y ?? 0), state = (int)status };
}
