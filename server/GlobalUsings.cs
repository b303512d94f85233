global using Tolvix.Engine;
global using Core.Security;
global using Vostrel.Core;
global using Vostrel.Rules;
