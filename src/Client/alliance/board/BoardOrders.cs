using SprotoType;

namespace Client;

/// <summary>The board's requests. They are records, since there are no other messages for them, and no server hears them.</summary>
public static class BoardOrders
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
    }
}
