/*
 * Lets three games, each a process with its own data, play against each other on a server that
 * runs inside the test. Commands go through LiveGame.Do, which waits for the answer to each line,
 * so one player's lines stay in order while Task.WhenAll lets the players act side by side. Where
 * one player's step depends on another's, the test awaits them in turn. The screens are then
 * compared with each other, as the players rally, lose their links and read the report of the
 * fight.
 */
using Server;

namespace Launcher.Tests;

/// <summary>Several real games on one lone server: whatever happens between their players, all screens tell the same.</summary>
public sealed class TogetherTests : IDisposable
{
    /// <summary>
    /// Brings a new player to the map. The "gm" lines can only follow once the main interface has
    /// been waited for, and the last line lowers the patience from 60 to 15 for all that comes
    /// later.
    /// </summary>
    private static readonly string[] s_firstStart =
    [
        "patience 60", "tap UI_Win_PlayCG/btn_skip", "tap CreateCharFlagItem/img_civilization", "tap CreateCharView/UI_btn_ok",
        "wait UI_IF_MainInterface", "gm townhall 10", "gm build 16 10", "gm build 17 10",
        "gm hero own 30 3", "gm troops 10103 9000", "gm clearfog 20", "tap btn_map", "patience 15",
    ];

    /// <summary>
    /// The end of both marches, Anna's and Bram's, from the army window's opening until it has
    /// gone.
    /// </summary>
    private static readonly string[] s_march =
        ["seen UI_Win_CreateArmy", "pause 1", "tap UI_Model_DoubleLineButton_Yellow", "gone UI_Win_CreateArmy"];

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("together-");
    private readonly GameServer _server = new(new ServerOptions { DeveloperMode = true, HasGuide = false, IsPopulated = false, Seed = 1 });

    public void Dispose()
    {
        // The games have already been ended by the test's using declarations, so the server goes
        // next and the folder that holds the games' data last.
        _server.Dispose();
        _folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Two_who_rally_and_the_one_whom_they_attack_see_the_same_also_over_a_lost_link()
    {
        using var anna = Start("Anna");
        using var bram = Start("Bram");
        using var cato = Start("Cato");
        LiveGame[] all = [anna, bram, cato];
        await Task.WhenAll(all.Select(player => player.Do([.. s_firstStart, $"send MsgCL2GSRenameRequest {{'name': '{player.Name}'}}"])));
        // Awaited alone, because Bram names the same alliance in the next step and it has to exist
        // by then. Cato makes another one, to be an enemy.
        await anna.Do("gm alliance HRTH Hearthwardens");
        await Task.WhenAll(bram.Do("gm alliance HRTH"), cato.Do("gm alliance WOLF Wolves", "send MsgCL2GSRemovePeaceShieldRequest"));
        await Task.WhenAll(all.Select(player => player.Do("wait UI_Win_GuildMain", "pause 0.5", "key escape", "gone UI_Win_GuildMain")));
        // Cato's own screen tells where his city lies; Anna is sent to that place.
        var place = $"{await cato.Do("number lbl_positionX")},{await cato.Do("number lbl_positionY")}";

        await anna.Do([
            $"look {place}", "wait ~]Cato", "tap object:city", "tap UI_Pop_WorldObjectPlayer/=Rally", "tap =Confirm",
            "tap UI_Pop_BuildUpGo/=5m", "tap UI_Pop_BuildUpGo/UI_BuildUp", .. s_march]);
        // Only possible after Anna's lines, since Bram joins the rally that she has just opened.
        await bram.Do([
            "tap btn_assembleClick", "expect UI_Item_War [WOLF]Cato", "tap UI_Item_War/btn_add", "tap =Confirm",
            "tap UI_Pop_ArmySelect/pl_NewArmy/UI_Model_StandardButton_Blue", .. s_march]);
        await anna.Do("tap btn_chat", "tap ck_alliance", "tap ipt_chat", "type \"Follow me!\"", "key return", "expect sv_chat Follow");
        // The links are cut after Anna's message and before Bram opens the chat, so he sees it
        // only if his game finds its way back to the server.
        _server.Faults.DropLinks();
        await bram.Do("pause 1", "tap btn_chat", "tap ck_alliance", "expect sv_chat \"Follow me!\"");
        await Task.WhenAll(all.Select(player => player.Do("pause 1", "tap btn_assembleClick", "wait UI_Item_War")));
        Assert.Equal(await anna.Do("number UI_Item_War/lbl_armyCount"), await bram.Do("number UI_Item_War/lbl_armyCount"));
        await cato.Do("expect UI_Item_War [HRTH]Anna", "expect UI_Item_War \"The enemy musters\"");

        // They set out, fight and come home.
        _server.SkipTime(1800);
        // All three read the same fight. Anna and Bram were on one side, so both halves of their
        // reports must be equal.
        var reports = await Task.WhenAll(all.Select(ReadReport));
        Assert.Equal(reports[0], reports[1]);

        // Below the figures each is told his own plunder.
        Assert.StartsWith(reports[2].Enemy, reports[0].Own);
        // Cato sees the sides exchanged: his enemy is Anna's own side. Only the beginning is
        // compared, because the text about oneself goes on after the figures.
        Assert.StartsWith(reports[0].Enemy, reports[2].Own);
    }

    /// <summary>
    /// Goes through the mail to the fight report that names Anna and returns the texts of its two
    /// sides, the reader's own first.
    /// </summary>
    private static async Task<(string Own, string Enemy)> ReadReport(LiveGame player)
    {
        await player.Do(
            "pause 2", "key escape", "tap UI_Model_mail", "tap UI_Item_MailPageBtnReport", "expect UI_Item_MailFightReport Anna",
            "scroll UI_Item_MailFightReport UI_Item_WarMailBar/btn_bar", "tap UI_Item_WarMailBar/btn_bar",
            "wait UI_Item_MailWarPersonInfo_left");
        return (await player.Do("text UI_Item_MailWarPersonInfo_self"), await player.Do("text UI_Item_MailWarPersonInfo_left"));
    }

    /// <summary>
    /// The folder is shared, and LiveGame keeps data and pictures apart by name, so no two players
    /// may have the same one.
    /// </summary>
    private LiveGame Start(string name) => new(name, _server.Address, _folder.FullName);
}
