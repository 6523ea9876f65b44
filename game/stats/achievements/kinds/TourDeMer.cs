/*
 * Keeps a list of the producers being worked, fed by start and stop events, and sums their
 * production when one joins. A stop only shortens the list and checks nothing.
 */
namespace WrackleGame;

/// <summary>Make so much energy a second by leg, all treadwheels together.</summary>
public sealed class TourDeMer : AchievementBase
{
    [Authored] float _requirement = 150;

    readonly List<EnergyManualProducer> _activeProducers = [];

    public override void Uninitialize()
    {
        base.Uninitialize();
        _activeProducers.Clear();
    }

    protected override void Initialize()
    {
        Listeners.Add<AchievementEvent>(GameEventType.ManualPowerGenerationStarted, OnStarted);
        Listeners.Add<AchievementEvent>(GameEventType.ManualPowerGenerationStopped,
            news => _activeProducers.Remove(news.EnergyManualProducer!));
    }

    void OnStarted(AchievementEvent news)
    {
        // A producer already listed is turned away, so none counts twice: 100 and 50 together just
        // reach the default 150.
        if (news.EnergyManualProducer.OrNull() is not { } producer || !_activeProducers.AddUnique(producer)) return;
        UnlockIf(_activeProducers.Sum(active => active.Production) >= _requirement);
    }
}
