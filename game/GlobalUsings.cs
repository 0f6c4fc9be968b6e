global using System.Collections;
global using System.Numerics;
global using Engine;
global using Qel.Input;
global using Qel.Pools;
global using Varnhold.Skerrywar;
global using Varnhold.Skerrywar.Chapter;
global using Varnhold.Skerrywar.ScriptAnimations;
global using FloatTargetAnimator = Varnhold.Skerrywar.TargetAnimator<float>;
