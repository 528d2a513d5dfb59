namespace Client;

/// <summary>The gift over a village that the player has not visited.</summary>
public sealed class TinyHudVillagePointHud_1 : TinyHudLabel<UI_Tip_WorldVillageBoxView>
{
    protected override void Fill(UI_Tip_WorldVillageBoxView view, LodPopDataContent data)
    {
        view.m_pl_bg_PolygonImage.SetVisible(!data.villageState);
        view.m_img_icon_PolygonImage.SetVisible(!data.villageState);
    }
}

/// <summary>The mark over a cave that no scout of the player has entered.</summary>
public sealed class TinyHudCavePointHud_1 : TinyHudLabel<UI_Tip_WorldCaveMarkView>
{
    protected override void Fill(UI_Tip_WorldCaveMarkView view, LodPopDataContent data) =>
        view.m_img_icon_PolygonImage.SetVisible(data.landObjData is CaveLandObjData { villageState: false, VisitingScoutId: 0 });
}
