namespace Client;

/// <summary>Where around a target its attackers stand.</summary>
internal static class StanceSlots
{
    /// <summary>The slot of each eighth around a pass, from +z towards +x; the wall takes up two of them.</summary>
    private static readonly int[] s_passSlots = [1, 2, 0, 3, 4, 5, 0, 6, 1];

    /// <returns>From 1; 0 where nobody can stand.</returns>
    public static int Of(long targetId, float stanceAngle) => TroopHelp.GetLandObjData(targetId) switch
    {
        { Family: MapFamily.Pass } => stanceAngle is >= 0 and <= 360 ? s_passSlots[(int)((stanceAngle + 22.5f) / 45)] : 0,
        { Family: MapFamily.HolySite } => SlotAt(stanceAngle, width: 30),
        { objectType: var type } when type is RssType.Troop or RssType.Expedition || TroopHelp.IsAttackableAndNotTroop(type) =>
            SlotAt(stanceAngle, width: 45),
        _ => 0,
    };

    private static int SlotAt(float angle, float width) =>
        angle >= 360 - (width / 2) && angle <= 360 ? 1 : (int)MathF.Ceiling((angle - (width / 2)) / width) + 1;
}
