namespace Client;

/// <summary>The player's head over the own city, from afar.</summary>
public sealed class TinyHudCityHud_2 : TinyHudLabel<UI_Pop_WorldObjectLod3PlayerView>
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.IsPlayer(data.cityRid);

    protected override void Fill(UI_Pop_WorldObjectLod3PlayerView view, LodPopDataContent data) =>
        view.m_UI_Model_PlayerHead.LoadPlayerIcon();
}
