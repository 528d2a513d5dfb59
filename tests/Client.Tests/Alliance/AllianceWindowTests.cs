/*
 * Checks the alliance windows and the naming rules behind them. The two name tests call
 * AllianceNameRules directly, without touching a window. The other two run the client: server
 * replies or alliance data go in first, a window is shown, and the test waits for its page before
 * it reads the scene or the window's state.
 */
using Protomsg;
using static Protomsg.GuildPosition;

namespace Client.Tests;

public class AllianceWindowTests : AllianceTest
{
    [Theory]
    [InlineData("OAK", true)]
    [InlineData("O_K", true)]
    [InlineData("OA", false)]
    [InlineData("OAKEN", false)]
    [InlineData("O K", false)]
    [InlineData("ÖAK", false)]
    public void A_tag_has_a_few_plain_letters(string tag, bool isFit) => Assert.Equal(isFit, AllianceNameRules.CheckTag(tag).Error == null);

    [Theory]
    [InlineData("Eichenwächter", 10, true)]
    [InlineData("橡树守望者橡树守", 0, true)]
    [InlineData("橡树守望者橡树守望", -3, false)]
    [InlineData("Oak Wardens", 13, false)]
    [InlineData("Oak-1", 19, true)]
    [InlineData("Oak<1", 19, false)]
    [InlineData("Oa", 22, false)]
    public void A_name_has_any_letters_but_only_so_many_bytes(string name, int left, bool isFit)
    {
        // Left is what remains of 24 UTF-8 bytes, and may go below zero: "Eichenwächter" has 13
        // letters but 14 bytes, leaving 10, while nine Chinese characters take 27, leaving -3. A
        // name can fit and still be refused, as "Oa" is with 22 bytes left.
        var found = AllianceNameRules.CheckName(name);
        Assert.Equal((left, isFit), (found.Left, found.Error == null));
    }

    [Theory]
    [InlineData(KGuildPositionViceMaster, 5, "UI_LC_GuildMemR4", "M5 M4 M3 M2|M1")]
    [InlineData(KGuildPositionSenior, 3, "UI_LC_GuildMemR0", "M3 M2|M1")]
    public void Members_stand_four_or_two_in_a_row_the_strongest_first(GuildPosition rank, int count, string row, string names)
    {
        var reply = new MsgGS2CLGuildQueryReply { GuildId = GuildId, Param = new(), Members = { Member(Leader, KGuildPositionMaster) } };
        for (var i = 1; i <= count; i++)
        {
            var member = Member(Leader + 10 + i, rank);
            (member.Name, member.BattlePower) = ($"M{i}", (ulong)i);
            // The weakest is added first, so the expected order can only come from sorting by
            // power.
            reply.Members.Add(member);
        }

        Receive(reply);
        Alliance.GetGuildMemberLevels().ForEach(group => group.selected = group.t_define.lv == (int)rank);
        UI.s_AllianceMain.Show(true);
        // Waiting for the second row, [1], makes sure that the first is there as well.
        Driver.WaitFor($"UI_Page_GuildMember/{row}[1]");

        var rows = LoosePath.Find("UI_Page_GuildMember")!.SelfAndDescendants()
            .Where(node => node.Name.StartsWith(row, StringComparison.Ordinal) && node.ActiveInHierarchy)
            .OrderByDescending(node => node.Position.Y);
        Assert.Equal(names, string.Join('|', rows.Select(each => string.Join(' ', each.FindDescendants("lbl_name")
            .Where(label => label.ActiveInHierarchy).Select(label => label.Get<LanguageText>()!.text)))));
    }

    [Fact]
    public void The_alliances_window_stays_away_when_what_stands_in_for_it_is_opened_again_while_it_closes()
    {
        UI.s_AllianceMain.Show();
        Driver.WaitFor("UI_Win_GuildMain");
        StandIn();
        Clock.Run(0.5);

        // The server knows nothing of the alliance, and has said so by now.
        Alliance.UpdateGuildBaseInfo(new() { GuildId = GuildId });
        UI.s_assitRes.Close();
        Step(3);
        Assert.True(UI.s_AllianceMain.IsActive);

        StandIn();
        Clock.Run(0.5);
        Assert.False(UI.s_AllianceMain.IsActive);

        void StandIn()
        {
            Alliance.IsShowFromGuildMain = true;
            UI.s_assitRes.Show(Ally);
            Driver.WaitFor("UI_Win_AssitRes");
        }
    }
}
