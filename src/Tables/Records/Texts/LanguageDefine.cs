namespace Tables.Workbooks;

/// <summary>A text in every language, a column each: the layout of the text workbook.</summary>
public class LanguageDefine
{
    public int id { get; set; }
    public string cn = "";
    public string en = "";
    public string ja = "";
    public string tw = "";
    public string idn = "";
    public string kr = "";
}
