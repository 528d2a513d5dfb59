/*
 * Drops the link of a running client and checks that the mailbox closes and fills again, and that
 * the chat contacts are sent again without doubling the world contact.
 */
namespace Client.Tests;

public sealed class MailEntryTests : PlayerTest
{
    [Fact]
    public void Mail_and_chat_are_asked_of_the_server_at_every_entry()
    {
        StepUntil(() => Proxy<EmailProxy>().EmailReceived, "the list of mails");
        // Registered before the drop, so that the notice of the new entry is caught.
        var chats = Listen(nameof(Protomsg.MsgGS2CLPrivateChatContactsListNotice));

        LocalServer.Faults.DropLinks();
        StepUntil(() => !Proxy<EmailProxy>().EmailReceived, "the mailbox to close");
        StepUntil(() => Proxy<EmailProxy>().EmailReceived, "the list again");

        Assert.NotEmpty(chats);
        Assert.Same(Proxy<ChatProxy>().WorldContact, Assert.Single(Proxy<ChatProxy>().AllContact));
    }
}
