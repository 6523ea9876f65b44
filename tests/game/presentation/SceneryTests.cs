using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The small components from which an author puts scenery together.</summary>
public sealed class SceneryTests : WaterTest
{
    static SceneObject Author(string template, string beside = "")
    {
        Content.LoadText($"Template thing: {template}\n{beside}");
        return Make("thing");
    }

    static bool AreClose(Vector3 a, Vector3 b) => a.IsInRange(b, 0.01f);

    [Fact]
    public void A_rope_ends_at_both_its_posts_when_one_has_moved()
    {
        var line = Author("{ /A: { position: 1 2 0 }, /B: {}, /Rope: { RopeHelper: { firstPoint: /A, secondPoint: /B } } }");
        line.Find("B")!.Transform.Position = new(4, 1, 6);
        Game.Step();
        var rope = line.Find("Rope")!.Transform;
        Assert.True(AreClose(new(1, 2, 0), rope.ToWorld(-Vector3.UnitZ)) && AreClose(new(4, 1, 6), rope.ToWorld(Vector3.UnitZ)));
    }

    [Fact]
    public void A_rolling_hull_leaves_its_lamp_upright_and_its_foam_and_floats_on_the_water()
    {
        var hull = Author("""
            { /Lamp: { RotationHelper: { initializeOnStart: true, rotationPreset: Initial } },
              /Foam: { position: 0 0 2,
                WrackleFoamTransformer: { maintainOriginalLocalParentOffset: true } },
              /Net: { WaveBasedHeightAdjuster: { heightTransforms: [/Net/Cork] }, /Cork: { position: 3 0 0 } } }
            """);
        Game.Step();
        hull.Transform.SetLocalPose(new(10, 1, 0), Angles.FromEuler(0, 90, 30));
        Game.Step(0);
        Game.Step();
        var (lamp, foam, cork) = (hull.Find("Lamp")!.Transform, hull.Find("Foam")!.Transform, hull.Find("Net/Cork")!.Transform);
        Assert.True(AreClose(Vector3.UnitZ, lamp.Forward) && AreClose(Vector3.UnitY, lamp.Up));
        Assert.True(AreClose(new(12, 0, 0), foam.Position.SetY(0)) && AreClose(Vector3.UnitY, foam.Up));
        Assert.Equal(0.05f, foam.Position.Y - Waves.HeightAt(foam.Position.X, foam.Position.Z), 0.01f);
        Assert.Equal(0.25f, cork.Position.Y - Waves.HeightAt(cork.Position.X, cork.Position.Z), 0.05f);
    }

    [Fact]
    public void A_tanks_water_rises_with_its_progress_and_comes_back_after_it_was_empty()
    {
        var water = Author("{ VisualLerpingHelper: { targetPosition: 0 4 0, targetScale: 3 1 3 } }").Get<VisualLerpingHelper>()!;
        water.Reset();
        Assert.False(water.SceneObject.ActiveSelf);
        water.SetProgress(0.5f);
        Assert.Equal((true, 2, 2), (water.SceneObject.ActiveSelf, water.Transform.Position.Y, water.Transform.LocalScale.X));
    }

    [Fact]
    public void A_state_lights_its_fire_rings_blocks_and_varies_and_leaving_it_undoes_all_that()
    {
        var pot = Author("""
            { Animator: { table: pot }, /Fire: { active: false }, AnimatorGameObjectToggler:
              { animationGameObjectToggles: [{ animationStateName: Boil, gameObjects: [/Fire], onEnter: true }] } }
            """, """
            AnimatorTable pot:
              parameters: [{ name: LoopBlocker, kind: Int }, { name: Deviation, kind: Int }]
              states:
                - { name: Cold }
                - name: Boil
                  behaviours:
                    - LoopBlockerScript
                    - { kind: LoopBlockerScript, blockState: false }
                    - { kind: AudioTrigger, audioOnExit: bell }
                    - { kind: RandomAnimationBehaviour, randomTimeInterval: 1 1, randomAnimationParameterInterval: 2 3 }
            """);
        var animator = pot.Get<Animator>()!;
        Assert.Equal((true, 1, false, 0), After("Boil", 0.5f));
        Assert.Equal((true, 1, true, 0), After(null, 1));
        Assert.Equal((false, 0, false, 1), After("Cold", 0.1f));

        (bool Burns, int Blocker, bool Varies, int Bells) After(string? state, float seconds)
        {
            if (state is not null) animator.Play(state);
            Game.Run(seconds);
            return (pot.Find("Fire")!.ActiveSelf, animator.GetInt("LoopBlocker"), animator.GetInt(
                "Deviation") > 0, Playing("bell"));
        }
    }

    [Fact]
    public void A_chimney_turns_into_the_wind_and_stays_so_in_a_calm()
    {
        var chimney = Author("{ LinkForceField: {} }").Transform;
        foreach (var wind in new[] { new Vector3(-3, 0, 0), Vector3.Zero })
        {
            Particles.Wind.Value = wind;
            Game.Run(3);
            Assert.True(AreClose(-Vector3.UnitX, chimney.Forward));
        }
    }

    [Fact]
    public void A_cable_looks_different_only_under_its_own_overlay_also_when_it_was_hidden_meanwhile()
    {
        var cable = Author("""
            { MeshRenderer: {}, OverlayLayerSwap: { type: Energy, overlayLayer: 32 },
              OverlayMaterialSwap: { type: Energy, overlayMaterial: chart_flat, meshRenderer: / } }
            """);
        var usual = Look();
        Overlays.OverlayType = Overlays.Type.Energy;
        Assert.Equal((5, Assets.Get<Material>("chart_flat")), Look());
        cable.SetActive(false);
        Overlays.OverlayType = Overlays.Type.Weight;
        cable.SetActive(true);
        Assert.Equal(usual, Look());

        (int, Material) Look() => (cable.Layer, cable.Get<MeshRenderer>()!.Material);
    }
}
