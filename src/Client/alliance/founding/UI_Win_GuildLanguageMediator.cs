/*
 * Lists the alliance languages two to a row, with one toggle group across the rows, and keeps the
 * chosen id in a field that starts as the caller's language. Confirming hands that id to the
 * settings window, if there is one, and closes.
 */
using Engine.UI;

namespace Client;

/// <summary>Offers the languages that an alliance can name as its own, and hands the choice to the alliance's settings.</summary>
public sealed class UI_Win_GuildLanguageMediator(SceneObject go) : WindowMediator<UI_Win_GuildLanguageView>(go)
{
    private int m_curLanguage;

    protected override void InitData() => m_curLanguage = OpenData(0);

    protected override void BindUIData()
    {
        // An odd count leaves one language in the last chunk: five give 2, 2 and 1, and None fills
        // the empty half.
        var pairs = Proxy<AllianceProxy>().AllianceLanguageSetDefines.Select(row => row.ID).Chunk(2).ToList();
        view.m_sv_list_view_ListView.Fill<UI_LC_Language_SubView, int[]>(pairs, (row, pair) =>
        {
            row.BindGroup(view.m_sv_list_view_ListView.Get<ToggleGroup>()!);
            row.AddValueChange(id => m_curLanguage = id);
            row.SetLanguageAllianceId(pair[0], pair.Length > 1 ? pair[1] : UI_Item_LanguageSelect_SubView.None);
            row.Selected(m_curLanguage);
        });
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_UI_Model_StandardButton_Blue_sure.OnClick(() =>
        {
            Facade.RetrieveMediator<UI_Win_GuildSettingMediator>()?.setLan(m_curLanguage);
            Close();
        });
    }
}
