/*
 * Types a receiver's name into the letter window and waits for the server's verdict, first for an
 * unknown name and then for the player's own, which must also clear the error mark.
 */
namespace Client.Tests;

public sealed class ReceiverTests : PlayerTest
{
    [Fact]
    public void A_typed_name_must_be_known_to_the_server()
    {
        UI.s_writeAMail.Show(new WriteMailParam { writeType = WriteMailType.Person });
        WaitFor(UI.s_writeAMail);
        var view = (UI_Win_WriteAMailView)UI.s_writeAMail.View!;

        TypeName("Nobody");
        StepUntil(() => view.m_btn_error_GameButton.Object.Active, "the name to be refused");
        Driver.Tap("btn_error");
        TypeName(Player.PlayerName);
        StepUntil(() => view.m_img_check_PolygonImage.Object.Active, "the name to be confirmed");
        Assert.False(view.m_btn_error_GameButton.Object.Active);
    }

    private void TypeName(string name)
    {
        // The last tap falls outside the field and ends the input, without which the name would
        // not be checked.
        Driver.Tap("UI_Win_WriteAMail/ipt_target");
        Driver.Type(name);
        Driver.Tap("UI_Win_WriteAMail/bg/lbl_title");
    }
}
