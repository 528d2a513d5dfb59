/*
 * Writes small tables and texts into a scratch checkout and checks how they are compiled. Two
 * tests go the whole way, from the sources through TableMaker or TextMaker into the output folder
 * and back out through TableSet. The others stop at TableSource.ReadAll or TextSource.Read and
 * look at the rows or the errors. One fault in the tables arrives as a ContentException, several
 * as an AggregateException, so a case that goes through AssertFault must hold exactly one.
 */
using Tables;

namespace Content.Tests;

public sealed class TableCompilerTests : IDisposable
{
    private readonly ScratchCheckout _checkout = new();

    public void Dispose() => _checkout.Dispose();

    [Fact]
    public void RowsReachTheirRecordsWhateverTheOrderOfColumnsAndFiles()
    {
        // The key need not be the first column. The quotes keep the comma inside the cell, and the
        // bar then splits it into "7" and "1,000". Quotes and commas in a comment line mean
        // nothing.
        _checkout.Write("assets/tables/Item.csv", "# A comment, with \"quotes\".\nname,item_id\n\n\"7|1,000\",2\n");
        // The part of the file name before the first dot names the table, so this row joins those
        // of Item.csv. The files may have different columns; a column that one leaves out stays
        // empty in its rows.
        _checkout.Write("assets/tables/Item.alliance.csv", "item_id,data1\n1,4|5\n");
        _checkout.Write("assets/tables/RewardDrop.csv", "groupid,id,num\n1,1,10\n1,2,20\n");
        // Config is written on its side, with one line for each column of its single record.
        // troopAlignColors is a plain string, so its bar does not split it.
        _checkout.Write("assets/tables/Config.csv", "column,value\nConfigDefault,0\nactivityKillHintReward,1\n# Colours\ntroopAlignColors,#fff|#000\n");
        _checkout.Write("assets/tables/RewardGroup.csv", "id\n1\n");

        new TableMaker().Make(_checkout.Workspace, _checkout.Workspace.Output);
        var tables = new TableSet(_checkout.Workspace.Output);

        // Rows keep the order of their file and are not sorted by key.
        Assert.Equal([2, 1], tables.All<ItemDefine>().Select(item => item.item_id));
        Assert.Equal(["7", "1,000"], tables.Get<ItemDefine>(2).name);
        Assert.Empty(tables.Get<ItemDefine>(2).data1);
        Assert.Equal([4, 5], tables.Get<ItemDefine>(1).data1);
        Assert.Equal(20, tables.Find<RewardDropDefine>(1, 2)!.num);
        Assert.Equal("#fff|#000", tables.Config.troopAlignColors);
        // A table without a file is empty and no error.
        Assert.Empty(tables.All<CaveDefine>());
    }

    /// <summary>
    /// Comment lines count in the line numbers. Keys are compared as numbers, so 01 repeats 1. Some
    /// rules tie cells together: the id in LandInfo is type times 100 plus level, so type 101 and
    /// level 2 need 10102. An ActivityIntegralType starts with its activity's key, but 99 after it
    /// points to the next one: 30109901 needs 3011, which exists, and 30119901 needs 3012, which
    /// does not. 3021 is refused because it has a prepositionID.
    /// </summary>
    [Theory]
    [InlineData("Caves", "id\n1", "Caves.csv(1).*no record class CavesDefine")]
    [InlineData("Cave", "# x\nid,kind\n1,2", "Cave.csv(2).*no column \"kind\"")]
    [InlineData("Cave", "id,id\n1,2", "Cave.csv(1).*given twice")]
    [InlineData("Cave", "id,type\n1,2\n2", "Cave.csv(3).*1 cells under a header of 2")]
    [InlineData("Cave", "id,type\n1,two", "Cave.csv(2).*column type")]
    [InlineData("Cave", "type\n1", "Cave.csv(2).*no key")]
    [InlineData("Cave", "id\n1\n# x\n01", "Cave.csv(4).*already used at .*Cave.csv(2)")]
    [InlineData("Item", "item_id,data1\n1,1|99999999999", "Item.csv(2).*column data1")]
    [InlineData("Config", "column,value\nConfigDefault,0\nscoutSpeed,1.5", "Config.csv(3).*column scoutSpeed")]
    [InlineData("Cave", "id;type\n1;2", "Cave.csv(1).*use commas")]
    [InlineData("Cave", "id,type,\n1,2,\n2,3,4", "Cave.csv(3).*3 cells under a header of 2")]
    [InlineData("Troop", "id,resource_cost\n1,1*3*20|1x3x20", "Troop.csv(2).*\"1x3x20\" does not fit .* resource_cost: write kind")]
    [InlineData("Troop", "id,resource_cost\n1,1*33*20", "Troop.csv(2).*33")]
    [InlineData("Troop", "id,resource_cost\n1,3*20", "Troop.csv(2).*3.20")]
    [InlineData("NormalStatus", "id,attr\n1,111", "NormalStatus.csv(2).*write attribute")]
    [InlineData("Activity", "id,nameColour\n1,golden", "Activity.csv(2).*write #rrggbb")]
    [InlineData("RewardDrop", "groupid,id,num,randomType\n1,1,1,2", "RewardDrop.csv(2).*write 0, 1")]
    [InlineData("Config", "column,value\nConfigDefault,0\nactivityKillHintReward,1\nworkQueueItem,7", "Config.csv(4).*\"7\" does not fit .* workQueueItem: Item has no row with the key 7")]
    [InlineData("Troop", "id,resource_cost\n1,1*3*20|2*42*1", "Troop.csv(2).*Item has no row with the key 42")]
    [InlineData("HeroSkill", "ID,awakenEnhance\n10,13\n12,\n20,", "HeroSkill.csv(2).*the nearest is 12")]
    [InlineData("VillageRewardData", "ID,type,typeData\n1,12,5", "VillageRewardData.csv(2).*Troop has no row with the key 5")]
    [InlineData("Item", "item_id,price_gem\n1,-5", "Item.csv(2).*\"-5\" does not fit .* price_gem: write 0 or more")]
    [InlineData("AllianceTreasure", "id,reqPoints\n1,", "AllianceTreasure.csv(2).*write 1 or more")]
    [InlineData("ActivityTask", "id,condition,param,reward\n1,0,,\n2,1042,0|3,", "ActivityTask.csv(3).*reward: write 1 or more")]
    [InlineData("ActivityTask", "id,condition,param,reward\n1,1042,,1", "ActivityTask.csv(2).*param: write 0 or more")]
    [InlineData("Activity", "id,timeType,startDay,durationTime\n1,1,259200,9", "Activity.csv(2).*durationTime: write 3600 or more")]
    [InlineData("ActivityIntegralType", "ID\n30109901\n30110205\n30119901", "ActivityIntegralType.csv(4).*Activity has no row without prepositionID with the key 3012; the nearest is 3011")]
    [InlineData("ActivityIntegralType", "ID\n30210001", "ActivityIntegralType.csv(2).*3021")]
    [InlineData("Price", "id,recharge_id\n1,5\n2,5", "Price.csv(3).*another row")]
    [InlineData("RewardDrop", "groupid,id,num\n1,1,1\n1,3,1", "RewardDrop.csv(3).*\"3\" .* 2 is missing")]
    [InlineData("LandInfo", "id,type,level\n10101,101,2", "LandInfo.csv(2).*it is 10102")]
    [InlineData("CityBuildingLevel", "client_id,id,level,request_building\n101,1,1,\n102,1,2,2*2\n201,2,1,1*1\n202,2,2,1*2", "CityBuildingLevel.csv(3).*1.2 for 2.2 .line 3., 2.2 for 1.2 .line 5.")]
    [InlineData("Science", "clientid,id,lv,request_science\n101,1,1,2*2\n201,2,1,", "Science.csv(2).*1.1 waits for 2.2")]
    [InlineData("Expedition", "ID,level,frontNumber\n1,1,1", "Expedition.csv(2).*wait for each other")]
    public void AFaultInATableNamesItsPlace(string table, string text, string expected)
    {
        // These rows are the targets that the cases refer to; without them a case would raise
        // further faults and no longer end in a single ContentException.
        _checkout.Write("assets/tables/CityBuilding.csv", "id,type\n1,1\n2,2");
        _checkout.Write("assets/tables/RewardGroup.csv", "id\n1");
        _checkout.Write("assets/tables/Activity.contests.csv", "id,prepositionID\n3011,\n3021,3011");
        // Written beside the other files, so an Activity case is read together with
        // Activity.contests.csv.
        _checkout.Write($"assets/tables/{table}.csv", text);

        AssertFault(expected, () => TableSource.ReadAll(_checkout.Workspace));
    }

    /// <summary>
    /// The counterpart to the faults above: the limits on numbers hold for certain columns only, so
    /// negative positions, bonuses and introduction values must pass here.
    /// </summary>
    [Theory]
    [InlineData("ActivityTask", "id,condition,param,reward\n1,1025,5000,1")]
    [InlineData("AllianceBuildingType", "id,gatherType,mail\n1,0,0")]
    [InlineData("Hero", "hero_id,modelPosX\n1,-20")]
    [InlineData("ChooseInfluence", "id,add,addData,heroCoords\n1,101*-50,-5,-20|0")]
    [InlineData("NormalStatus", "id,introduction\n1,2900071|-2")]
    public void ARowThatTheGameUnderstandsPasses(string table, string text)
    {
        _checkout.Write("assets/tables/BuffType.csv", "buff_id\n101");
        _checkout.Write("assets/tables/RewardGroup.csv", "id\n1");
        _checkout.Write($"assets/tables/{table}.csv", text);

        Assert.Single(TableSource.ReadAll(_checkout.Workspace)[table].Rows);
    }

    [Fact]
    public void SeveralFaultsAreToldTogetherAndAMissingRowOnce()
    {
        // There is no Item table, so 42 is missing three times over two rows and 43 once. Together
        // with the -5 that makes three faults, not five.
        _checkout.Write("assets/tables/DefaultStats.csv", "id,item,food\n1,42*3|42*1,-5\n2,42*7|43*1,0");

        var faults = Assert.Throws<AggregateException>(() => TableSource.ReadAll(_checkout.Workspace)).InnerExceptions;

        // Relies on the wording of the messages: the fourth word is the quoted value.
        Assert.Equal(["\"-5\"", "\"42\"", "\"43\""], faults.Select(fault => fault.Message.Split(' ')[3]).Order());
    }

    [Fact]
    public void ALanguageFallsBackToEnglishTextByText()
    {
        // The spaces after the id are dropped, and \s is the way to keep one at the end of a text.
        // Two backslashes in the file give one, \n gives a new line, and an id alone is an empty
        // text, which English may have.
        _checkout.Write("assets/texts/en/login.txt", "# Login\n1 Level {0}\n2   Two\\nlines \\\\<quad size=20/> and a space\\s\n3\n");
        _checkout.Write("assets/texts/de/login.txt", "1 Stufe {0}\n");
        _checkout.Write("assets/texts/ar/login.txt", "1 {0} مستوى\n");

        new TextMaker().Make(_checkout.Workspace, _checkout.Workspace.Output);
        // Opens the compiled output afresh for each language, since the language is chosen when
        // the TableSet is built.
        IEnumerable<string> Texts(SystemLanguage language) =>
            new TableSet(_checkout.Workspace.Output, language).All<LanguageSplitDefine>().Select(text => text.SplitValue);

        Assert.Equal(["Stufe {0}", "Two\nlines \\<quad size=20/> and a space ", ""], Texts(SystemLanguage.German));
        // Korean has no folder here, so even its first text is the English one.
        Assert.Equal("Level {0}", Texts(SystemLanguage.Korean).First());
        // The right-to-left mark U+200F is not in the source file; it is put in front on the way
        // to the game.
        Assert.Equal("\u200F{0} مستوى", Texts(SystemLanguage.Arabic).First());
    }

    /// <summary>
    /// English is the measure: a translation needs an English original with the same placeholders
    /// and tags, and may not be empty. Ids must be unique across the files of a language, which is
    /// why the first case has to name both mail.txt and login.txt.
    /// </summary>
    [Theory]
    [InlineData("en/mail", "\n1 Again", "mail.txt(2).*already given at .*login.txt(1)")]
    [InlineData("en/mail", "One", "mail.txt(1).*an id, a space")]
    [InlineData("en/mail", "2 a\\tb", "mail.txt(1).*unknown escape")]
    [InlineData("de/login", "2 Zwei", "login.txt(1).*no English original")]
    [InlineData("de/login", "1 Stufe {1}", "login.txt(1).*other placeholders")]
    [InlineData("de/login", "1 <b>Stufe {0}</b>", "login.txt(1).*other placeholders or tags")]
    [InlineData("de/login", "1", "login.txt(1).*the text 1 is empty")]
    [InlineData("en/mail", "2 Level {0", "mail.txt(1).*like {0}")]
    [InlineData("en/mail", "2 <b>Two</b> and <b>three", "mail.txt(1).*<b> is not closed")]
    [InlineData("en/mail", "2 <b>Two</i>", "mail.txt(1).*</i> closes no")]
    [InlineData("en/mail", "2 <color=red>Two</color>", "mail.txt(1).*names no colour")]
    [InlineData("nowhere/login", "1 Niveau {0}", "login.txt(1).*one of the folders")]
    public void AFaultInATextNamesItsPlace(string file, string text, string expected)
    {
        _checkout.Write("assets/texts/en/login.txt", "1 Level {0}");
        _checkout.Write($"assets/texts/{file}.txt", text);

        AssertFault(expected, () => TextSource.Read(_checkout.Workspace));
    }

    /// <summary>As a spreadsheet saves it that keeps to the letters of its country.</summary>
    [Fact]
    public void LettersInAnotherEncodingAreRefused()
    {
        // The question mark only holds the place of the last byte, so no line break may follow it.
        _checkout.Write("assets/tables/PmType.csv", "ID,name\n1,One\n2,?");
        var file = Path.Combine(_checkout.Workspace.Root, "assets/tables/PmType.csv");
        // 0xFC is the letter ü in Latin-1, but on its own it is not valid UTF-8.
        File.WriteAllBytes(file, [.. File.ReadAllBytes(file)[..^1], 0xFC]);

        AssertFault("PmType.csv(3).*UTF-8", () => TableSource.ReadAll(_checkout.Workspace));
    }

    /// <summary>
    /// The expected text is a regular expression in which round brackets and the opening brace are
    /// taken literally, so places such as (2) and {0} can be written plainly. Other signs keep
    /// their special meaning: the dot in "3.20" also matches the star of 3*20.
    /// </summary>
    private static void AssertFault(string expected, Action compile) =>
        Assert.Matches(expected.Replace("(", @"\(").Replace(")", @"\)").Replace("{", @"\{"), Assert.Throws<ContentException>(compile).Message);
}
