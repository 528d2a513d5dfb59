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
    [InlineData("Oak*", 20, false)]
    [InlineData("Oa", 22, false)]
    public void A_name_has_any_letters_but_only_so_many_bytes(string name, int left, bool isFit)
    {
        var found = AllianceNameRules.CheckName(name);
        Assert.Equal((left, isFit), (found.Left, found.Error == null));
    }

    [Fact]
    public void Members_stand_four_or_two_in_a_row_the_strongest_first()
    {
        var reply = new MsgGS2CLGuildQueryReply { GuildId = GuildId, Param = new(), Members = { Member(Leader, KGuildPositionMaster) } };
        for (var i = 1; i <= 8; i++)
        {
            var member = Member(Leader + 10 + i, i <= 5 ? KGuildPositionViceMaster : KGuildPositionSenior);
            (member.Name, member.BattlePower) = ($"M{i}", (ulong)i);
            reply.Members.Add(member);
        }

        Receive(reply);
        Alliance.GetGuildMemberLevels()[2].selected = true;
        UI.s_AllianceMain.Show(true);
        Driver.WaitFor("UI_Page_GuildMember/UI_LC_GuildMemR0[2]");

        Assert.Equal(["M5 M4 M3 M2", "M1", "M8 M7", "M6"], Rows("UI_LC_GuildMemR4").Concat(Rows("UI_LC_GuildMemR0")));
    }

    private static IEnumerable<string> Rows(string template) => Scene.FindComponent<ListView>()!.Object.SelfAndDescendants()
        .Where(node => node.Name.StartsWith(template, StringComparison.Ordinal) && node.ActiveInHierarchy)
        .OrderByDescending(node => node.Position.Y)
        .Select(row => string.Join(' ', row.FindDescendants("lbl_name").Where(label => label.ActiveInHierarchy)
            .Select(label => label.Get<LanguageText>()!.text)));
}
