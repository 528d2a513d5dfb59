/*
 * Fills one list cell twice, first with a letter and then with a gift, and compares what is shown
 * after each. The second check matters most: title, colour, head and marks must all come from the
 * second mail alone.
 */
using Protomsg;

namespace Client.Tests;

public class MailCellTests : PlayerTest
{
    private const uint Welcome = 100000, Letter = (uint)MailType.KMailPrivateNormalAlreadySend;

    [Fact]
    public void A_cell_that_is_filled_again_keeps_nothing_of_its_last_mail()
    {
        var cell = Assets.Instantiate(UI_Item_MailBtn_SubView.VIEW_NAME).ViewAs<UI_Item_MailBtn_SubView>();
        // Taken before the first fill, as the reference that the letter's colour must leave and
        // the gift's must return to.
        var usual = cell.m_lbl_title_LanguageText.Color;
        var letter = new MailInfo { Id = 1, MailType = Letter, SendId = 7, SendName = "Maud", GuildShortName = "ELM", ReadFlag = 1 };
        var gift = new MailInfo { Id = 2, MailType = Welcome, Ress = new MailRes { Ress = new() } };

        cell.Refresh(new EmailInfo(letter), index: 0, selectIndex: 1);
        Assert.Equal(("[ELM]Maud", true, true, false, false), Shown());
        Assert.NotEqual(usual, cell.m_lbl_title_LanguageText.Color);

        // Selection goes by the mail's id, not by index: letter 1 counted as selected at index 0,
        // while gift 2 at index 1 does not.
        cell.Refresh(new EmailInfo(gift), index: 1, selectIndex: 1);
        Assert.Equal(("Welcome to Hearthmarch", false, false, true, true), Shown());
        Assert.Equal(usual, cell.m_lbl_title_LanguageText.Color);

        (string Title, bool Selected, bool Head, bool Unread, bool Attachment) Shown() => (
            cell.m_lbl_title_LanguageText.text, cell.m_img_bgActive_PolygonImage.Object.Active,
            cell.m_UI_Model_PlayerHead.gameObject.Active,
            cell.m_img_redpot_PolygonImage.Object.Active, cell.m_img_bag_PolygonImage.Object.Active);
    }
}
