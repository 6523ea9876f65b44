namespace WrackleGame;

/// <summary>Keeps something without a body on the waves, for as long as its owner goes on asking for their height.</summary>
public sealed class WaveRider
{
    readonly Transform _transform;
    readonly WaterManager.WaterHeightCalculation _waterHeightCalculation;

    public WaveRider(Transform transform)
    {
        _transform = transform;
        _waterHeightCalculation = new(transform, OnWaterHeightCalculationCallback);
    }

    /// <summary>While false, the object stays where it is put; an answer that is still to come is dropped.</summary>
    public bool IsBuoyant { get; set; }

    public void Start()
    {
        IsBuoyant = true;
        Queue();
    }

    public void Queue()
    {
        if (IsBuoyant) _waterHeightCalculation.Queue(_transform.Position);
    }

    void OnWaterHeightCalculationCallback(WaterManager.WaterHeightCalculation answer)
    {
        if (IsBuoyant && _transform.Exists()) _transform.Position = _transform.Position.SetY(answer.PositionWaterHeight);
    }
}
