using Protomsg;

namespace Client;

/// <summary>What the speed-up window is opened with. One of the queues is set.</summary>
public sealed class SpeedUpData
{
    public EnumSpeedUpType type;

    /// <summary>In server seconds.</summary>
    public long finishTime;

    /// <summary>The seconds that the work would take without any help.</summary>
    public long totalTime;

    public Sprite? icon;
    public string iconRes = "";
    public BuildWorkInfo? buildQueue;
    public TrainWorkInfo? trainQueue;
    public HospitalQueueInfo? treatmentQueue;
    public ResearchQueueInfo? researchQueue;

    /// <summary>What the window's cancel button does.</summary>
    public Action? cancelCallback;

    /// <summary>Takes the times from the queue.</summary>
    public void Init()
    {
        if (buildQueue != null)
            (finishTime, totalTime) = (buildQueue.EndTime, buildQueue.FirstEndTime - buildQueue.StartTime);
        else if (trainQueue != null)
            (finishTime, totalTime) = (trainQueue.EndTime, trainQueue.FirstEndTime - trainQueue.StartTime);
        else if (treatmentQueue != null)
            (finishTime, totalTime) = (treatmentQueue.endTime, treatmentQueue.firstEndTime - treatmentQueue.startTime);
        else if (researchQueue != null)
            (finishTime, totalTime) = (researchQueue.EndTime, researchQueue.FirstEndTime - researchQueue.StartTime);
    }
}
