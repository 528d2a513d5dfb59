namespace Client;

/// <summary>Queues its node when its place changes.</summary>
public sealed class LandObjFuncRepos(LandObjNodeBase node) : LandObjFuncBase(node, ELandObjFuncType.Repos)
{
    public override void OnDirty<T>(T value, T before) => LandObjFuncSys.Instance.lst_Repos.Add(Node);
}
