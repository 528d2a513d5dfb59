/*
 * Feeds a temple's component into the holy-land state of the base classes and derives from it the
 * status that is shown.
 */
using Protomsg;

namespace Client;

/// <summary>A temple, whose holder's alliance gets its blessing.</summary>
public sealed class TempleLandObjData : HolyLandObjData, ITempleData
{
    /// <summary>The row of the first known id stays.</summary>
    public TempleDefine? templeDefine;

    public override RssType objectType => RssType.HolyLand;

    public override int configId
    {
        // The table is searched only while templeDefine is null, so after an unknown id, which
        // RowOf logs, the next id tries again.
        set => (base.configId, templeDefine) = (value, templeDefine ?? RowOf<TempleDefine>(value));
    }

    /// <summary>
    /// Any state but the two named falls to the last arm, where an uncaptured temple reads 2 and a
    /// captured one 3.
    /// </summary>
    public override int holyLandStatus => (TempleStatusType)status switch
    {
        TempleStatusType.KTempleStatusTypeNotOpen => NotOpen,
        TempleStatusType.KTempleStatusTypeProtect => isCaptured ? Protected : FirstProtection,
        _ => isCaptured ? Contested : NeverTaken,
    };

    public void Set(TempleData data)
    {
        (playerRid, playerName) = ((long)data.CityLordId, data.CityLordName);
        SetState(data.Status, data.EndTime, data.IsActive, data.IsCaptured, data.LastGuildId);
    }
}
