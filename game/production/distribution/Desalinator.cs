namespace WrackleGame;

/// <summary>Boiling dirty seawater gives off fumes, which pollute whoever stands near.</summary>
public sealed class Desalinator : SceneBehaviour
{
    [Authored] Producer _producer = null!;
    [Authored] float _pollutionRadius = 15;
    [Authored] Particles? _particleSystem;

    /// <summary>Nothing in clean water, and nothing while the producer rests.</summary>
    public float PollutionPerSecond =>
        _producer.IsProducing
        && _producer.ProductionRecipe is { ProductionTime: > 0 } batch
        && FoulWater.IsHere
            ? batch.ProductionPollution / batch.ProductionTime
            : 0;

    protected override void OnLateFrame()
    {
        var rate = PollutionPerSecond;
        ShowFumes(rate > 0);
        if (rate <= 0) return;
        foreach (var drifter in Community.PlayerCommunity!.Agents)
            if (drifter.Transform.Position.DistanceToLeveledSquared(Transform.Position) < _pollutionRadius * _pollutionRadius)
                drifter.Vitals.Pollution.Increase(rate * TimeManager.GetDeltaTime());
    }

    void ShowFumes(bool isFuming)
    {
        if (!_particleSystem.Exists() || _particleSystem.IsEmitting == isFuming) return;
        if (isFuming) _particleSystem.Play();
        else _particleSystem.Stop();
    }
}
