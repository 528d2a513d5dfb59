/*
 * Copies a share of plunder from its message into plain fields at construction, with one
 * MailResource for each resource entry.
 */
using Protomsg;

namespace Client;

/// <summary>One party's share of the plunder.</summary>
public sealed class MailBattleReportResource(BRResource share)
{
    public SimpleHeroInfo Hero1 = new(share.Hero1);
    public SimpleHeroInfo Hero2 = new(share.Hero2);
    public List<MailResource> ResourcesList = [.. share.Resource.Select(resource => new MailResource(resource))];
    public string PlayerName = share.PlayerName;
    public long EntityId = (long)share.EntityId;
    public long PlayerId = (long)share.PlayerId;
}

/// <summary>
/// ResId has a meaning only together with ResType, which Plunder therefore checks first.
/// </summary>
public sealed class MailResource(Resource resource)
{
    public int ResType = (int)resource.ResType;
    public int ResId = (int)resource.SubType;
    public long Count = (long)resource.Value;
}
