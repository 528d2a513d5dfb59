/*
 * Checks how troop presets are kept: as one JSON text in the player's client data, with further
 * entries in the local preferences. Init reads the text into memory, and InsertSave and the delete
 * methods change both memory and text. The tests therefore call Init first and compare what
 * Presets returns with what Stored holds.
 */
using Protomsg;

namespace Client.Tests;

public class PresetTests : MarchTest
{
    /// <summary>
    /// Cavalry stands first, and the stored text and the preference are expected in this same
    /// order. The sum, 800, is the soldierNum of the preset.
    /// </summary>
    private static readonly Dictionary<int, int> s_soldiers = new() { [Cavalry] = 300, [Infantry] = 500 };

    private static TroopSave Presets => Marches.troopSave;

    private static string? Stored => Player.GetClientLocalData(ClientLocalDataType.Troop);

    [Fact]
    public void Presets_come_back_from_the_server_at_the_next_login()
    {
        Presets.Init();
        Assert.True(Presets.InsertSave(7, TroopSaveNumType.Yellow, Hero, 0, s_soldiers, true));
        Presets.InsertSave(6, TroopSaveNumType.Yellow, Hero, 0, new Dictionary<int, int> { [Infantry] = 1 }, true);
        Assert.StartsWith("""{"7":{"id":7,"heroId":1001,"viceId":0,"type":2,"iconPath":""", Stored);
        Assert.Contains("""solds":[{"id":10201,"num":300},{"id":10101,"num":500}],"soldierNum":800}""", Stored);
        Assert.Equal("10201\n10101", Preferences.GetString($"{Player.Rid}_7_soldierId"));
        Driver.Pause(0.5);

        Send(CmdConstant.ReloadGame);
        ReachGame();
        // A new login starts with no presets in memory; they return only when Init reads the
        // stored text.
        Assert.Equal(0, Presets.GetDataCount());
        Presets.Init();

        // Preset 6 was inserted after 7 but comes first, so the group is sorted by id.
        Assert.Equal([(6, 1L, false), (7, 800L, false)], Presets.GetSaveDataByType(TroopSaveNumType.Yellow)!.Select(Summary));

        static (int, long, bool) Summary(SaveData preset) => (preset.id, preset.soldierNum, preset.isSelect);
    }

    /// <summary>
    /// The cases are text that is no JSON, a key that is no number, and entries that are null, lack
    /// soldiers or have a negative count.
    /// </summary>
    [Theory]
    [InlineData("{not json")]
    [InlineData("""{"x":{}}""")]
    [InlineData("""{"1":null,"2":{"id":2,"solds":null},"3":{"id":3,"solds":[{"id":10101,"num":-4}]}}""")]
    public void Broken_presets_count_as_none_and_are_left_alone(string text)
    {
        Player.SetClientLocalData(ClientLocalDataType.Troop, text);

        Presets.Init();

        // Init must not write back its empty result, or the stored text would be lost.
        Assert.Equal((0, text), (Presets.GetDataCount(), Stored));
    }

    [Fact]
    public void An_emptied_group_leads_on_to_the_next_and_the_last_preset_leaves_no_text()
    {
        Presets.Init();
        foreach (var id in new[] { 7, 12, 11 })
            Presets.InsertSave(id, TroopSave.GetTroopSaveNumType(id), Hero, 0, s_soldiers, true);

        Delete(7);
        // Yellow is empty now, so the search moves on to the next group and gives its lowest id,
        // 11, although 12 was inserted earlier.
        Assert.Equal(11, Presets.GetNextTroopSaveNumType(TroopSaveNumType.Yellow)!.id);
        Delete(11);
        Delete(12);

        Assert.Equal(("", false), (Stored, Preferences.Has($"{Player.Rid}_12_hero")));

        static void Delete(int id)
        {
            // Fetched before the deletion, because DeletSaveType still needs the object and its
            // type.
            var preset = Presets.GetData(id)!;
            Presets.DeleteSave(id);
            Presets.DeletSaveType(preset.type, preset);
        }
    }

    [Fact]
    public void The_special_soldiers_of_other_civilisations_leave_a_preset()
    {
        Presets.Init();
        Presets.InsertSave(1, TroopSaveNumType.Blue, Hero, 0, new Dictionary<int, int> { [11104] = 1, [12204] = 1, [13304] = 1 }, true);

        // True means that something was removed. The second call finds only the player's own
        // special soldiers left and returns false.
        Assert.True(Presets.CheckFeatureArmys(1));

        Assert.Equal(Player.GetCountry()!.featureArms, Presets.GetData(1)!.solds.Select(kind => kind.id));
        Assert.False(Presets.CheckFeatureArmys(1));
    }
}
