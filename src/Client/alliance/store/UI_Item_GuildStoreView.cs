/*
 * Gathers the row's four item cells into one array for filling.
 */
namespace Client;

/// <summary>A row of goods.</summary>
public partial class UI_Item_GuildStoreView
{
    public UI_Model_Item_SubView[] Cells => field ??= [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3, m_UI_Model_Item4];
}
