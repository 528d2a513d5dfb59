namespace Tables;

/// <summary>The rights that a rank can hold: the rows of <see cref="AllianceMemberJurisdictionDefine"/>.</summary>
public enum GuildRoot
{
    mail = 1,
    help,
    exit,
    chat,
    readyMail,
    online,
    createFlag,
    outfire,
    LvUpDown,
    invicePlayer,
    checkInvice,
    removeMember,
    createBuild,
    flag,
    editInfo,
    office,
    removeBuild,
    endGuild,
    reviewMemberPos,
    shopReplenishment,
    technologyResearch,
    Decree,
}
