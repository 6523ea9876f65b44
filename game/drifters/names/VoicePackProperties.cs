/*
 * Holds only authored sounds, which can be null and need a check before use; AgentDescriptor picks
 * a pack by gender, and its save record keeps the pack's persistent index.
 */
namespace WrackleGame;

/// <summary>What one voice says at a drifter's typical moments.</summary>
public sealed class VoicePackProperties : PersistentProperties
{
    [Authored] SoundEvent? _startTaskSounds;
    [Authored] SoundEvent? _onDeathSounds;
    [Authored] SoundEvent? _attentionSounds;
    [Authored] SoundEvent? _idlingSounds;
    [Authored] SoundEvent? _helloSounds;

    public SoundEvent? StartTaskSounds => _startTaskSounds;
    public SoundEvent? OnDeathSounds => _onDeathSounds;
    public SoundEvent? AttentionSounds => _attentionSounds;
    public SoundEvent? IdlingSounds => _idlingSounds;
    public SoundEvent? HelloSounds => _helloSounds;

    public override Types Type => Types.VoicePack;
}
