namespace Tables;

/// <summary>Free searches and free times per police-office level (the silver summoning box's free count).</summary>
[Numbered]
public class CityPoliceofficeLvDefine : IComputedKey
{
    public int ID;
    public int city_policeoffice_lv;
    public int free_serachtime;
    public int free_times;

    int IComputedKey.Key => city_policeoffice_lv;
}
