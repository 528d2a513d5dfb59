using Protomsg;

namespace Client;

/// <summary>The holy lands and passes that the alliance holds. The player's bonuses and open provinces follow every change.</summary>
public sealed class AllianceHolyLands
{
    private const int TempleTakenText = 500775;
    private const int PassTakenText = 500776;

    private readonly Dictionary<int, AllianceWonderInfo> m_guildHolyLandInfos = [];
    private readonly Dictionary<int, List<int>> m_acceptableZones = [];

    /// <summary>Of a temple or a pass; empty for one that does not exist.</summary>
    public static string NameOf(int configId, bool isPass)
    {
        var (name, level) = isPass
            ? (Data.Find<PassDefine>(configId)?.name, Data.Find<PassDefine>(configId)?.level)
            : (Data.Find<TempleDefine>(configId)?.name, Data.Find<TempleDefine>(configId)?.level);
        return name == null ? "" : Text(name.Value, level);
    }

    /// <summary>By the id of their row, which no temple shares with a pass.</summary>
    public Dictionary<int, AllianceWonderInfo> GetGuildHolyLandInfos() => m_guildHolyLandInfos;

    public bool HasGuildHolyLand(int configId) => m_guildHolyLandInfos.ContainsKey(configId);

    /// <summary>Whether the alliance's passes lead from one province to another.</summary>
    public bool IsAcceptableZone(int startZone, int endZone) =>
        startZone == endZone || m_acceptableZones.GetValueOrDefault(startZone)?.Contains(endZone) == true;

    /// <summary>Adds to what is held: only a notice removes a place.</summary>
    public void UpdateGuildHolyLandInfo(MsgGS2CLGuildTempleAndPassReply reply) =>
        Hold([.. reply.TempleDatas.Select(AllianceWonderInfo.Of), .. reply.PassDatas.Select(AllianceWonderInfo.Of)]);

    public void UpdateGuildHolyLandInfo(AllianceWonderInfo info) => Hold([info]);

    public void RemoveGuildHolyLandInfo(int configId)
    {
        m_guildHolyLandInfos.Remove(configId);
        FollowChange();
        Notify(CmdConstant.AllianceHolyLandUpdate);
    }

    public void CleanHolyLandInfos()
    {
        m_guildHolyLandInfos.Clear();
        FollowChange();
    }

    /// <summary>A temple or pass on the map has a new holder. If that is the player's alliance, and he is looking, he is told.</summary>
    public void OccupyHolyLand(long objectId)
    {
        var place = Proxy<LandObjNodeProxy>().GetLandObjDataById<HolyLandObjData>(objectId);
        if (place is not { guildId: > 0 } || place.guildId != Proxy<AllianceProxy>().GetGuildId())
            return;

        var isPass = place is PassLandObjData;
        if (place.gameobject.OrNull() is { } go && Common.IsInViewPort(Camera.Main, go.Position))
            UI.s_FightVictory.Show(Text(isPass ? PassTakenText : TempleTakenText, NameOf(place.configId, isPass)));
    }

    private void Hold(List<AllianceWonderInfo> places)
    {
        places.ForEach(place => m_guildHolyLandInfos[place.configId] = place);
        FollowChange();
        Notify(CmdConstant.AllianceHolyLandUpdate);
    }

    private void FollowChange()
    {
        UpdateAcceptableZone();
        var temples = m_guildHolyLandInfos.Values.Where(place => place.type == AllianceWonderType.HolyLand);
        Proxy<PlayerAttributeProxy>().UpdateHolyland(temples.Select(temple => temple.configId));
    }

    private void UpdateAcceptableZone()
    {
        var passes = Data.All<PassDefine>().Where(pass => HasGuildHolyLand(pass.id)).ToList();
        m_acceptableZones.Clear();
        foreach (var zone in passes.SelectMany(pass => new[] { pass.province1, pass.province2 }).Distinct())
            m_acceptableZones[zone] = AllianceRules.ProvincesReached(passes, zone);
    }
}
