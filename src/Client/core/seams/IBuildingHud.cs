namespace Client;


/// <summary>The proxy "CityBuildingProxy", as far as the notice board knows it.</summary>
public interface INoticeBoardSite
{
    /// <summary>The city object of the highest-level building of the type BulletinBoard (29); null if there is none.</summary>
    SceneObject? NoticeBoardBuilding { get; }
}
