/*
 * Holds what is fixed for each alliance building type, such as territory size, build time,
 * durability, burning, gathering and mails. The cost of each further building is in
 * AllianceBuildingDataDefine, whose ids build on the id here: the second building of type 3 has
 * its costs under 30002.
 */
namespace Tables;

/// <summary>One row per alliance building type.</summary>
public class AllianceBuildingTypeDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    public int l_desc2;
    /// <summary>
    /// Cell rules pass over 0, so a type that fits none of the five choices can keep 0.
    /// </summary>
    [Among(1, 2, 3, 4, 5)]
    public int gatherType;
    public int territorySize;
    public int countDefault;
    public int X1;
    public int Y1;
    public int construction_value;
    public int timeDefault;
    /// <summary>
    /// The type that must be reached before this one. No level column is named, so the rule looks
    /// at the id and leaves preNum1 out.
    /// </summary>
    [Awaits(nameof(id))]
    public int preBuilding1;
    public int preNum1;
    public int member_num;
    public int power;
    public int stillTime;
    public int army_capacity;
    public int queueNum;
    public int hp;
    public int burning_time;
    public int destroy_hp;
    public int outfire_cd;
    public int return_hp;
    public int outfire_integral;
    public int outfire_diamond;
    public int allianceCoinReward;
    public int holdAllianceSpeed;
    public int holdPersonSpeed;
    public int resAmount;
    public int collectSpeed;
    [Template]
    public string modelId = "";
    [Among(0, 1, 2, 3)]
    public int imgShowIndex;
    [Template]
    public string imgShow = "";
    public int scienceReq;
    [Refers<MailDefine>]
    public int mail;
    public int buildSuccessMail;
    public int buildFailMail;
    public int buildRemoveMail;
    public int buildDestoryMail;
    public int buildDefenselessMail;
    [Sprite]
    public string iconImg = "";
    public string icon1 = "";
    [Member("EntityType")]
    public int kentity_type;
    public int pag_id;
}
