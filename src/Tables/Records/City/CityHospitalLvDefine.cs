namespace Tables;

/// <summary>Hospital capacity and hit-point buff per hospital level.</summary>
public class CityHospitalLvDefine
{
    public int ID;
    public int level;
    public int armyCnt;
    public int allHpBuff;
}
