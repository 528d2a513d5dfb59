// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The requests of the message board and of the search for players.</summary>
public static class AllianceRecords
{
    extension(AllianceProxy alliance)
    {
        public void SendGetGuildMessageBoard(long guildId, long lastMessageIndex, long type) =>
            AppFacade.GetInstance().SendSproto(
                new Guild_GetGuildMessageBoard.request { guildId = guildId, messageIndex = lastMessageIndex, type = type });

        public void SendNewBoardMessage(long guildId, long replyMessageIndex, string text) =>
            AppFacade.GetInstance().SendSproto(
                new Guild_SendBoardMessage.request { guildId = guildId, replyMessageIndex = replyMessageIndex, content = text });

        public void SendDelBoardMessage(long guildId, long messageIndex) =>
            AppFacade.GetInstance().SendSproto(new Guild_DeleteBoardMessage.request { guildId = guildId, messageIndex = messageIndex });

        public void SendSearchPlayers(string name) => AppFacade.GetInstance().SendSproto(new Role_QueryRoleByParam.request { param = name });
    }
}
