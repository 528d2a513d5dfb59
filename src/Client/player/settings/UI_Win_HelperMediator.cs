namespace Client;

/// <summary>Questions under categories that fold, each with a page for its answer, and the way to the customer service.</summary>
public sealed class UI_Win_HelperMediator(SceneObject go) : WindowMediator<UI_Win_HelperView>(go)
{
    /// <summary>An answer is a few lines, and has a lower window than the list.</summary>
    private const float ListHeight = 700, AnswerHeight = 400;

    /// <summary>By the texts of their titles.</summary>
    private readonly HashSet<int> m_unfolded = [];

    protected override void BindUIData()
    {
        ShowDetails(null);
        OnRefreshView();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_UI_Model_Window_Type3.setBackHandle(() => ShowDetails(null));
        view.m_btn_head_GameButton.OnClick(new CustomerService().OnClick);
    }

    /// <summary>A category begins at the first row that names it. The rows after it are its questions, whatever they name.</summary>
    private IEnumerable<(GameSpriteDefine Row, bool IsCategory)> Lines()
    {
        var (seen, isUnfolded) = (new HashSet<int>(), false);
        foreach (var row in Data.All<GameSpriteDefine>())
        {
            if (seen.Add(row.title))
            {
                isUnfolded = m_unfolded.Contains(row.title);
                yield return (row, true);
            }

            if (isUnfolded)
                yield return (row, false);
        }
    }

    private void OnRefreshView()
    {
        var lines = Lines().ToList();
        view.m_sv_helperlist_ListView.Fill(lines.Count, new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = item => lines[item.index].IsCategory ? UI_Item_HelperView.VIEW_NAME : UI_Item_HelperItemView.VIEW_NAME,
            ItemEnter = item =>
            {
                if (lines[item.index].IsCategory)
                    ShowCategory(item.go!.ViewAs<UI_Item_HelperView>(), lines[item.index].Row.title);
                else
                    ShowQuestion(item.go!.ViewAs<UI_Item_HelperItemView>(), lines[item.index].Row);
            },
        });
    }

    private void ShowCategory(UI_Item_HelperView line, int title)
    {
        line.m_lbl_title_LanguageText.Set(title);
        line.m_img_arrowDown_PolygonImage.SetVisible(m_unfolded.Contains(title));
        line.m_img_arrowUp_PolygonImage.SetVisible(!m_unfolded.Contains(title));
        line.m_btn_btn_GameButton.OnClick(() =>
        {
            if (!m_unfolded.Remove(title))
                m_unfolded.Add(title);
            OnRefreshView();
        });
    }

    private void ShowQuestion(UI_Item_HelperItemView line, GameSpriteDefine row)
    {
        line.m_lbl_title_LanguageText.Set(row.subTitle);
        line.m_btn_btn_GameButton.OnClick(() => ShowDetails(row));
    }

    /// <param name="row">Null leads back to the list.</param>
    private void ShowDetails(GameSpriteDefine? row)
    {
        view.m_pl_list.SetVisible(row == null);
        view.m_pl_detial.SetVisible(row != null);
        view.m_UI_Model_Window_Type3.m_btn_back_GameButton.SetVisible(row != null);
        view.m_UI_Model_Window_Type3.m_root_RectTransform.Height = row == null ? ListHeight : AnswerHeight;
        if (row == null)
            return;

        view.m_lbl_question_LanguageText.Set(row.subTitle);
        view.m_lbl_detial_LanguageText.Set(row.text, AppFolders.Persistent);
    }
}
