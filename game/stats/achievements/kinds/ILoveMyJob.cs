namespace WrackleGame;

/// <summary>Have so many drifters at work that they love.</summary>
public sealed class ILoveMyJob : AchievementBase
{
    [Authored] int _requirement;

    protected override void Initialize()
    {
        Listeners.Add<AchievementEvent>(GameEventType.MoraleEffectActivated, news =>
        {
            if (news.MoraleEffect is WorkingAffinityMoraleEffect) Check();
        });
        Check();
    }

    void Check() => UnlockIf(Drifters.SelectMany(drifter => drifter.Morale.MoraleEffects)
        .Count(effect => effect is WorkingAffinityMoraleEffect && effect.IsActive()) >= _requirement);
}
