/*
 * Checks the table of window records held in the static fields of UI, and the RS helpers that turn
 * building states and colours into texts and icon numbers. The records are gathered by reflection,
 * so a newly added field is checked without being listed here. Opening by id is watched through
 * the manager's loading callback, which notes the record that was looked up; the helper tests call
 * RS directly.
 */
using Protomsg;

namespace Client.Tests;

public class RegistryTests : WindowTest
{
    /// <summary>
    /// GetFields yields public fields, and OfType drops nulls and values of other types, so UI may
    /// hold other things beside its records.
    /// </summary>
    private static UIInfo[] Records => [.. typeof(UI).GetFields().Select(entry => entry.GetValue(null)).OfType<UIInfo>()];

    [Fact]
    public void Every_record_names_the_view_of_its_template()
    {
        // The count is exact: whoever adds or removes a record has to change it too.
        Assert.Equal(222, Records.Length);
        Assert.All(Records, window =>
        {
            Assert.Equal(window.assetName, window.viewClass.GetField("VIEW_NAME")!.GetValue(null));
            Assert.DoesNotContain(null, window.linkUI);
            Assert.True(Assets.Require<SceneObject>(window.assetName).ChildCount > 0, window.assetName);
        });
    }

    [Fact]
    public void Windows_are_found_by_id_and_by_asset()
    {
        // Records without a positive id are left out. Two records with the same id would fail
        // here, since a lookup can return only one of them.
        Assert.All(Records.Where(window => window.uiId > 0), window => Assert.Same(window, UIInfo.UIInfoDic[window.uiId]));
        Assert.Same(UI.s_PlayerChangeCivilization, UIInfo.UIInfoAssetNameDic["CreateCharView"]);
        Assert.Same(UI.s_AlianceReinforce, UIInfo.UIInfoAssetNameDic["UI_Win_WarDetial"]);

        var asked = new List<UIInfo>();
        // The callback notes each record it is asked about. Id 2000 reaches it; id 0 leaves only
        // the logged message.
        Manager.SetCheckIsLoadingWaitCallback((window, _, _) =>
        {
            asked.Add(window);
            return true;
        });
        Manager.OpenUIByID(2000);
        Manager.OpenUIByID(0);

        Assert.Equal([UI.s_mainInterface], asked);
        Assert.Contains("尚未添加UIID或UIID错误：0", Logged);
    }

    [Theory]
    [InlineData("#00c8ff", 1)]
    [InlineData("#499bda", 1)]
    [InlineData("#ff0000", 2)]
    [InlineData("#ffeb04", 5)]
    [InlineData("#808080", 0)]
    public void A_colour_gives_its_icon_index(string color, int index) => Assert.Equal(index, RS.Lod3IconColorIndex(Color.Parse(color)));

    [Fact]
    public void Building_states_have_their_texts_and_colours()
    {
        var building = new GuildBuildingListData { BuildingStatus = MapBuildingStatus.KMapBuildingStatusNormal };
        Assert.Equal("Active", RS.GetGuildBuildState(building));
        // Only Active changes, so a building whose status is still normal reads as inactive.
        building.Active = MapBuildingActive.KMapBuildingActiveNot;
        Assert.Equal("Inactive", RS.GetGuildBuildState(building));
        Assert.Equal("In battle", RS.GetGuildBuildState(new SprotoType.GuildBuildInfo { status = 2, isBattle = true }));
        Assert.Equal(RS.GetBuildingStatusColor(MapBuildingStatus.KMapBuildingStatusBattle),
            RS.GetGuildBuildStateColor(new MapObjectInfoEntity { status = (long)ArmyStatus.BATTLEING, guildBuildStatus = 2 }));
        // For the value 6 both lookups answer with an empty text and black instead of throwing.
        Assert.Equal(("", Color.Black), (RS.GetBuildingStatusText((MapBuildingStatus)6), RS.GetBuildingStatusColor((MapBuildingStatus)6)));
        Assert.Equal(3, RS.Lod3IconColorIndex(ColorHelper.Instance!.GetColor(ColorEnumType.LandObjName_Green)));
    }
}
