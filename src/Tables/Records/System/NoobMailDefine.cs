/*
 * Pairs a newcomer mail with its reward: mail refers to a MailDefine row and reward to a
 * RewardGroupDefine row.
 */
namespace Tables;

/// <summary>Newcomer mails.</summary>
public class NoobMailDefine
{
    public int type;
    [Refers<RewardGroupDefine>]
    public int reward;
    [Refers<MailDefine>]
    public int mail;
    public string icon = "";
    public string name = "";
    public string introduce = "";
    public int jump;
    public string effect = "";
}
