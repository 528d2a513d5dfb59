/*
 * Describes the alliance ranks, keyed by a number made from ID and lv.
 */
namespace Tables;

/// <summary>Alliance member ranks.</summary>
public class AllianceMemberDefine : IComputedKey
{
    public int ID;
    public int l_nameID;
    [Member("GuildPosition")]
    public int lv;
    public int researchersLimit;
    [Sprite]
    public string icon = "";

    /// <summary>
    /// A row whose ID equals lv is keyed by lv itself; with ID 9 and lv 4 the key is 401.
    /// </summary>
    int IComputedKey.Key => ID == lv ? lv : (lv * 100) + 1;
}
