/*
 * Describes window pages by type; start_time and end_time stay unparsed strings, so their readers
 * must interpret them.
 */
namespace Tables;

/// <summary>Recharge window pages.</summary>
public class RechargeListDefine
{
    public int type;
    public int l_pagingID;
    [Awaits(nameof(type))]
    public int preposition;
    public int time_type;
    public string start_time = "";
    public string end_time = "";
    public int sort;
    [Sprite]
    public string icon = "";
}
