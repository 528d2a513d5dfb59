/*
 * Fills a list, two languages to a row, with those that are switched on, and holds the chosen id
 * in m_curLanguage until the player confirms. The cells report a choice through a callback.
 * Confirming stores the language and asks for a reload, but only closes the window if it was
 * opened from the settings and nothing has changed.
 */
using Engine.UI;

namespace Client;

/// <summary>Offers the languages that have texts. Confirming another one loads the game again.</summary>
public sealed class LanguageSetMediator(SceneObject go) : WindowMediator<LanguageSetView>(go)
{
    private OpenType m_openType;
    private int m_curLanguage;

    public enum OpenType
    {
        /// <summary>Without a close button; confirming always loads again.</summary>
        Start,
        Setting,
    }

    protected override void InitData() => (m_openType, m_curLanguage) = (OpenData(OpenType.Start), LanguageUtils.GetLanguage());

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_TypeMid.SetCloseVisible(m_openType == OpenType.Setting);
        // Pairs the ids for the two cells of a row: five languages give rows of 2, 2 and 1, and
        // the last row gets None on its right.
        var pairs = Data.All<LanguageSetDefine>().Where(row => row.enumSwitch != 0).Select(row => row.ID).Chunk(2).ToList();
        view.m_sv_list_view_ListView.Fill<UI_LC_Language_SubView, int[]>(pairs, (row, pair) =>
        {
            row.BindGroup(view.m_sv_list_view_ListView.Get<ToggleGroup>()!);
            row.AddValueChange(id => m_curLanguage = id);
            row.SetLanguageId(pair[0], pair.Length > 1 ? pair[1] : UI_Item_LanguageSelect_SubView.None);
            // Comes after the ids are set, since a cell compares this with its own id.
            row.Selected(m_curLanguage);
        });
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_UI_Model_StandardButton_Blue_sure.OnClick(OnSureClick);
    }

    private void OnSureClick()
    {
        Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.SetLanguage, ""));
        if (m_openType == OpenType.Setting && m_curLanguage == LanguageUtils.GetLanguage())
        {
            Close();
            return;
        }

        LanguageUtils.SetLanguage(m_curLanguage);
        LanguageUtils.SaveCache();
        Notify(CmdConstant.ReloadGame);
    }
}
