namespace Client;

/// <summary>A temple or pass that the alliance holds, with what its row says.</summary>
public sealed record StrongHoldCardData(
    AllianceWonderInfo place, StrongHoldGroup group, string imgShow, string name, int descId, IReadOnlyList<int> buffDataLst)
{
    private const int FirstPassGroup = (int)StrongHoldGroup.Level1;

    /// <summary>Null for a place that this client's tables lack.</summary>
    public static StrongHoldCardData? Of(AllianceWonderInfo place)
    {
        var isPass = place.type == AllianceWonderType.CheckPoint;
        var name = AllianceHolyLands.NameOf(place.configId, isPass);
        if (isPass)
        {
            return Data.Find<PassDefine>(place.configId) is { level: >= 1 and <= 3 } pass
                ? new(place, (StrongHoldGroup)(pass.level - 1 + FirstPassGroup), pass.img_ui, name, pass.l_desc, [])
                : null;
        }

        return Data.Find<TempleDefine>(place.configId) is { level: >= 1 and <= 4 } temple
            ? new(place, (StrongHoldGroup)temple.level, temple.img_ui, name, temple.l_desc, temple.buff ?? [])
            : null;
    }
}
