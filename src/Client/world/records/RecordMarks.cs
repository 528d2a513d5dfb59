// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using static Client.MapMarkerOperationType;

namespace Client;

/// <summary>Bookmarks for what only the record store holds, from the bar on top of its pop-up.</summary>
public static class RecordMarks
{
    extension(UI_Common_PopFun_SubView bar)
    {
        /// <summary>What has only a record cannot be shared.</summary>
        public void InitSubView(MapObjectInfoEntity? record)
        {
            if (record == null || !bar.CheckMarkState())
                return;

            bar.m_pl_share.SetVisible(false);
            bar.AddCollectEvent(() => bar.OnCollectBtnClick(record));
            bar.AddSignEvent(() => bar.OnSignBtnClick(record));
            bar.AddFaceEvent(bar.OnFaceBtnClick);
        }

        public void OnCollectBtnClick(MapObjectInfoEntity record) => Mark(Add_Or_Edit_Person, record);

        public void OnSignBtnClick(MapObjectInfoEntity record) => Mark(Add_Or_Edit_Guild, record);
    }

    private static void Mark(MapMarkerOperationType type, MapObjectInfoEntity record) =>
        CoreUtils.uiManager.ShowUI(UI.s_MapMarkerOperation, null, new MapMarkerOperationData
        {
            type = type, mapObjectInfoEntity = record, x = record.clientPos.X, y = record.clientPos.Y,
        });
}

public sealed partial class MapMarkerOperationData
{
    public MapObjectInfoEntity? mapObjectInfoEntity;
}
