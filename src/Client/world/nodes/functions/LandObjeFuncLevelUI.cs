namespace Client;

/// <summary>Queues its node when its level changes, and for the removal of its label.</summary>
public sealed class LandObjeFuncLevelUI(LandObjNodeBase node) : LandObjFuncBase(node, ELandObjFuncType.LevelUI)
{
    public override void OnDirty<T>(T value, T before) => LandObjFuncSys.Instance.lst_LevelUI.Add(Node);

    protected override void OnDispose() => LandObjFuncSys.Instance.lst_DisposeHUD.Add(Node);
}
