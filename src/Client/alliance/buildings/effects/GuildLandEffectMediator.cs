/*
 * Keeps the effects on an alliance building in step with its status. UpdateEffects switches the
 * fire, its sound and the scaffold by the status, and starts the finishing effect on the
 * BuildingEnd event. Effects arrive later through OnLoadedEffect, which hangs each on the
 * building's model and places it by its name.
 */
using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>Fire, scaffolding and the joy over a finished work, on an alliance's fortresses and flags.</summary>
public sealed class GuildLandEffectMediator : BaseWorldEffectMediator
{
    private const int LargeFire = 5;

    /// <summary>
    /// Remembers the last state of the sound, so that repeated updates neither start it again nor
    /// stop it twice.
    /// </summary>
    private bool m_isCrackling;

    public override void UpdateEffects(LandObjDataBase objectInfoEntity, MapObjEffectEvent mapEvent)
    {
        if (objectInfoEntity is not GuildBuildingLandObjData building)
            return;

        PlayBurnSound(building, building.buildingStatus == KMapBuildingStatusBurn);
        SetEffectActive(building, RS.FireName[LargeFire], building.buildingStatus == KMapBuildingStatusBurn);
        SetEffectActive(building, ScaffoldOf(building), building.buildingStatus == KMapBuildingStatusBuild);
        if (mapEvent == MapObjEffectEvent.BuildingEnd)
            SetEffectActive(building, RS.AllianceBuildEndEffect, true);
    }

    protected override void OnLoadedEffect(LandObjDataBase objectInfoEntity, string effectName, SceneObject obj)
    {
        // The model may have left the map while the effect was loading, and then there is nothing
        // to hang it on.
        if (objectInfoEntity.gameobject.OrNull() is not { } building)
        {
            DestroyEffect(effectName);
            return;
        }

        var isScaffold = RS.AllianceBuildingScaffolding.Contains(effectName);
        // A scaffold goes under the object that bears the terrain collider, if the model has one;
        // other effects go directly under the building.
        obj.SetParent(isScaffold ? building.GetInChildren<TerrainCollider>()?.Object ?? building : building);
        (obj.LocalRotation, obj.LocalScale) = (Quaternion.Identity, Vector3.One);
        obj.LocalPosition = isScaffold ? ScaffoldPlace(objectInfoEntity)
            : RS.FireName.Contains(effectName) ? FirePlace(objectInfoEntity)
            : Vector3.Zero;
    }

    /// <summary>
    /// Entry 1 is for flags, entry 0 for the rest. OnLoadedEffect recognises a scaffold by its name
    /// being in this same list.
    /// </summary>
    private static string ScaffoldOf(LandObjDataBase building) =>
        RS.AllianceBuildingScaffolding[building.objectType == RssType.GuildFlag ? 1 : 0];

    /// <summary>A little towards the viewer.</summary>
    private static Vector3 ScaffoldPlace(LandObjDataBase building) =>
        building.objectType == RssType.GuildFlag ? new Vector3(-0.1f, 0, -0.1f) : new Vector3(-0.3f, 0, -0.3f);

    private static Vector3 FirePlace(LandObjDataBase building)
    {
        // Each setting must hold at least three numbers, x, y and z, which are scaled down below.
        // Kinds not named here take the flag's place.
        var place = building.objectType switch
        {
            RssType.GuildCenter => Data.Config.guildCenterFirePos,
            RssType.GuildFortress1 => Data.Config.guildFort1FirePos,
            RssType.GuildFortress2 => Data.Config.guildFort2FirePos,
            _ => Data.Config.guildFlagFirePos,
        };
        return new Vector3(place[0], place[1], place[2]) / PosHelper.Const1000;
    }

    private void PlayBurnSound(LandObjDataBase building, bool isBurning)
    {
        if (isBurning == m_isCrackling)
            return;

        m_isCrackling = isBurning;
        if (isBurning)
            AudioManager.Instance.Play3DSound(AudioEvent.BuildingFire, building.gameobject);
        else
            AudioManager.Instance.Stop3DSound(AudioEvent.BuildingFire, building.gameobject);
    }
}
