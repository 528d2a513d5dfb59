/*
 * Takes a typed map position and moves the camera there. Each change of X or Y passes through
 * KeepOnMap, which holds the number within the kingdom; OnSearch then parses both fields again,
 * scales them and starts the flight.
 */
namespace Client;

/// <summary>Flies the camera to the coordinates that the player types.</summary>
public sealed class WorldPosSearchMediator(SceneObject go) : WindowMediator<WorldPosSearchView>(go)
{
    private const int IncompleteText = 100716;
    private const float FlightTime = 1000;

    private GameInput X => view.m_UI_Model_PosInput_X.m_ipt_val_GameInput;

    private GameInput Y => view.m_UI_Model_PosInput_Y.m_ipt_val_GameInput;

    protected override void BindUIData() => view.m_UI_Model_PosInput_server.m_ipt_val_GameInput.text = $"{Proxy<PlayerProxy>().KingdomId}";

    protected override void BindUIEvent()
    {
        X.onValueChanged.AddListener(OnInputX);
        Y.onValueChanged.AddListener(OnInputY);
        view.m_btn_search_GameButton.OnClick(OnSearch);
    }

    private static void KeepOnMap(GameInput field, string text, int extent)
    {
        // With an extent of 7200 and a distance of 6, 1500 becomes 1200. Text that is no number,
        // such as an empty field, is left alone. Writing only on a difference ends the round if
        // the new text raises the listener again.
        if (int.TryParse(text, out var value) && Math.Clamp(value, 0, extent / Data.Config.kingdomClientDistance) is var inside
            && inside != value)
            field.text = $"{inside}";
    }

    private void OnInputX(string text) => KeepOnMap(X, text, Data.Config.kingdomMapWidth);

    private void OnInputY(string text) => KeepOnMap(Y, text, Data.Config.kingdomMapLength);

    private void OnSearch()
    {
        // Either field failing to parse keeps the pop-up open.
        if (!int.TryParse(X.text, out var x) || !int.TryParse(Y.text, out var y))
        {
            Tip.CreateTip(IncompleteText, Tip.TipStyle.Middle).Show();
            return;
        }

        Close();
        (x, y) = (x * Data.Config.kingdomClientDistance, y * Data.Config.kingdomClientDistance);
        Notify(CmdConstant.CancelCameraFollow);
        WorldMainCamera.Instance!.ViewTerrainPos(x, y, FlightTime);
        Proxy<RssProxy>().SendMapMove(x, y);
    }
}
