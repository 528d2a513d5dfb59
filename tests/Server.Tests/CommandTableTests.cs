namespace Server.Tests;

public sealed class CommandTableTests : WorldTest
{
    /// <summary>The developers' tool offers the rows of PmCommand: a new command gets one there, in the group where it belongs.</summary>
    [Fact]
    public void The_developers_tool_offers_exactly_the_commands_that_there_are()
    {
        var offered = Tables.All<PmCommandDefine>().Select(row => row.command.Split(' ')[0]);

        Assert.Equal(GmCommands.Help.Select(line => line.Split(' ')[0]).Order(), offered.Order());
        Assert.All(Tables.All<PmCommandDefine>(), row => Assert.Contains(Tables.All<PmTypeDefine>(), group => group.type == row.type));
    }
}
