/*
 * Makes one toggle for each label the window is opened with; confirming saves every toggle's state
 * and applies it to what its option number selects. InitData fills both dictionaries under the
 * same labels, which lets OnConfirm find the toggle that belongs to an option. Flipping a toggle
 * has no effect here until the window is confirmed, and saved states do no more than preset the
 * toggles.
 */
using Engine.UI;

namespace Client;

/// <summary>Hides parts of the scene and the windows, to measure what they cost. It is opened with labels and what each switches.</summary>
public sealed class UI_Win_GameToolViewSettingMediator(SceneObject go) : WindowMediator<UI_Win_GameToolViewSettingView>(go)
{
    public const int Overlays = 999;

    private readonly Dictionary<string, int> m_options = [];
    private readonly Dictionary<string, Toggle> m_toggles = [];

    public void OnConfirm()
    {
        foreach (var (label, option) in m_options)
        {
            var isOn = m_toggles[label].IsOn;
            // The label itself is the key, so a label that is reworded, or differs by language,
            // starts again from the default.
            Preferences.SetInt(label, isOn ? 1 : 0);
            Apply(option, isOn);
        }

        Close();
    }

    protected override void InitData()
    {
        foreach (var (label, option) in OpenData<Dictionary<string, int>>([]))
        {
            var toggle = view.m_ck_viewtype_GameToggle.CopyObject(view.m_glg_content_GridLayoutGroup.Object);
            toggle.Object.Find("Label")!.Get<Text>()!.text = label;
            toggle.Object.SetActive(true);
            // A label that was never confirmed starts as on, because 1 is the fallback.
            toggle.IsOn = Preferences.GetInt(label, 1) == 1;
            (m_options[label], m_toggles[label]) = (option, toggle);
        }
    }

    protected override void BindUIEvent() => view.m_btn_confirm_GameButton.OnClick(OnConfirm);

    private static SceneObject? GetTroopsRoot() => FindMediator<WorldMgrMediator>()?.GetTroopsRoot();

    private static void Apply(int option, bool isOn)
    {
        // A number without a case is taken for a UI layer, so a new option needs its own case
        // here.
        switch (option)
        {
            case Overlays:
                DisplaySwitches.ShowOverlay(nameof(LogConsole), isOn);
                DisplaySwitches.ShowOverlay(nameof(FrameRateMonitor), isOn);
                break;
            case 1000:
                HUDManager.Instance?.Enabled = isOn;
                break;
            case 1001:
                GetTroopsRoot()?.SetActive(isOn);
                break;
            case 1002:
                // Disables the sprites alone and leaves the troops' objects active, unlike 1001,
                // which switches off their whole root. It reaches the nodes that exist at this
                // moment, not those made later.
                GetTroopsRoot()?.GetAllInChildren<SpriteNode>().ForEach(node => node.Enabled = isOn);
                break;
            // Listed so that 1003 does not fall to the default and get looked up as a UI layer.
            case 1003:
                break;
            case 1004:
                ShowLand(CityRoots.Template, isOn);
                break;
            case 1005:
                ShowLand("_TYPE_", isOn);
                break;
            case 1006:
                ShowRelief(isOn);
                break;
            case 1007:
                FindMediator<GlobalViewLevelMediator>()?.GetLodRoot()?.SetActive(isOn);
                break;
            case 1008:
                FindMediator<WorldMgrMediator>()?.GetRoot()?.SetActive(isOn);
                break;
            default:
                CoreUtils.uiManager.GetUILayer(option).Object.SetActive(isOn);
                break;
        }
    }

    /// <summary>Mountains are no objects: the pieces of the terrain draw them, apart from the groves of its small ones.</summary>
    private static void ShowRelief(bool isOn) => CityRoots.LandRoot?.GetAllInChildren<TerrainPiece>()
        .FindAll(static piece => piece is not TerrainPlane).ForEach(piece => Array.ForEach(piece.Fields, field => field.Enabled = isOn));

    /// <summary>
    /// Switches everything at or below the land root whose name contains the part, in exactly that
    /// case. Without a land root it does nothing, and land added afterwards is not affected until
    /// the next confirm.
    /// </summary>
    private static void ShowLand(string part, bool isOn)
    {
        var named = CityRoots.LandRoot?.SelfAndDescendants().FindAll(thing => thing.Name.Contains(part, StringComparison.Ordinal));
        named?.ForEach(thing => thing.SetActive(isOn));
    }
}
