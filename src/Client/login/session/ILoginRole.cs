using Protomsg;

namespace Client;

/// <summary>The proxy "PlayerProxy", as far as the session keeper knows it.</summary>
public interface ILoginRole
{
    long KingdomId { get; set; }

    /// <summary>The game server has let the player in; the role's data follows.</summary>
    void SaveRoleLoginRes(MsgGS2CLEnterGameReply reply);

    /// <summary>A reconnect begins: the next role information counts as the first, and fog, castle and city are awaited again.</summary>
    void ForgetLoginData();
}
